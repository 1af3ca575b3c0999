using QV.Config;

namespace QV;

/// <summary>Texts that all stores share.</summary>
public sealed class LocalizedStoreStrings : IStaticLocalizer
{
    public static readonly LocalizedString STORE_GEMS_PURCHASE_BONUSES = LocalizedString.Create("STORE_GEMS_PURCHASE_BONUSES", "Purchase Bonuses");
    public static readonly LocalizedString STORE_GEMS_PURCHASE_BONUSES_BODY_FORMAT = LocalizedString.Create("STORE_GEMS_PURCHASE_BONUSES_BODY_FORMAT",
        "Thank you for purchasing the {0} pack. These bonus cards have been added to your inventory.");
    public static readonly LocalizedString STORE_GEMS_MESSAGE_MODAL_CONFIRM = LocalizedString.Create("STORE_GEMS_MESSAGE_MODAL_CONFIRM", "OK");
    public static readonly LocalizedString STORE_STAMINA_GET_FORMAT = LocalizedString.Create("STORE_STAMINA_GET_FORMAT", "GET {0}");
    public static readonly LocalizedString STORE_CURRENCIES_ENDS_IN_FORMAT = LocalizedString.Create("STORE_CURRENCIES_ENDS_IN_FORMAT", "Ends in: {0}");
    public static readonly LocalizedString STORE_CURRENCIES_RESTOCKS_IN_FORMAT = LocalizedString.Create("STORE_CURRENCIES_RESTOCKS_IN_FORMAT",
        "Restocks in: {0}");
    public static readonly LocalizedString STORE_CURRENCIES_NEW_OFFERS_IN_FORMAT = LocalizedString.Create("STORE_CURRENCIES_NEW_OFFERS_IN_FORMAT",
        "New Offers in: {0}");
    public static readonly LocalizedString STORE_CURRENCIES_RESTOCK = LocalizedString.Create("STORE_CURRENCIES_RESTOCK", "RESTOCK INVENTORY?");
    public static readonly LocalizedString STORE_CURRENCIES_RESTOCKING = LocalizedString.Create("STORE_CURRENCIES_RESTOCKING", "Restocking...");
    public static readonly LocalizedString STORE_CURRENCIES_VIP_DISPLAY_FORMAT = LocalizedString.Create("STORE_CURRENCIES_VIP_DISPLAY_FORMAT", "{0}");
    public static readonly LocalizedString STORE_CURRENCIES_VIP_THIS = LocalizedString.Create("STORE_CURRENCIES_VIP_THIS", "This");
    public static readonly LocalizedString STORE_CURRENCIES_PURCHASING = LocalizedString.Create("STORE_CURRENCIES_PURCHASING", "Purchasing...");
    public static readonly LocalizedString STORE_CURRENCIES_NEED_MORE_FORMAT = LocalizedString.Create("STORE_CURRENCIES_NEED_MORE_FORMAT", "Need more {0}");
    public static readonly LocalizedString STORE_PURCHASE_RECEIVED_TITLE = LocalizedString.Create("STORE_PURCHASE_RECEIVED_TITLE", "Purchase Complete");
    public static readonly LocalizedString STORE_PURCHASE_RECEIVED_BODY_PLURAL = LocalizedString.Create("STORE_PURCHASE_RECEIVED_BODY_PLURAL",
        "These items have been added to your inventory.");
    public static readonly LocalizedString STORE_PURCHASE_RECEIVED_BODY_SINGULAR = LocalizedString.Create("STORE_PURCHASE_RECEIVED_BODY_SINGULAR",
        "This item has been added to your inventory.");
    public static readonly LocalizedString STORE_PURCHASE_RECEIVED_BODY_HERO = LocalizedString.Create("STORE_PURCHASE_RECEIVED_BODY_HERO",
        "This hero has joined your collection.");
    public static readonly LocalizedString STORE_MODAL_CONFIRM = LocalizedString.Create("STORE_MODAL_CONFIRM", "OK");
    public static readonly LocalizedString STORE_CONFIRMATION_MODAL_TITLE = LocalizedString.Create("STORE_CONFIRMATION_MODAL_TITLE", "Confirm Your Purchase");
    public static readonly LocalizedString STORE_INVENTORY_SOLD_OUT = LocalizedString.Create("STORE_INVENTORY_SOLD_OUT", "<color=red>SOLD OUT</color>");
    public static readonly LocalizedString STORE_INVENTORY_UNLIMITED = LocalizedString.Create("STORE_INVENTORY_UNLIMITED", "Unlimited");
    public static readonly LocalizedString STORE_INVENTORY_REMAIN_FORMAT = LocalizedString.Create("STORE_INVENTORY_REMAIN_FORMAT", "{0} Left");
    public static readonly LocalizedString VAULT = LocalizedString.Create("VAULT", "VAULT");
    public static readonly LocalizedString VAULT_NO_LONGER_AVAILABLE = LocalizedString.Create("VAULT_NO_LONGER_AVAILABLE", "Vault is no longer available.");
    public static readonly LocalizedString VAULT_NOT_AVAILABLE = LocalizedString.Create("VAULT_NOT_AVAILABLE", "Vault not available.");
    public static readonly LocalizedString GACHA_RESULTS_OPEN_PACK = LocalizedString.Create("GACHA_RESULTS_OPEN_PACK", "Open Pack");
    public static readonly LocalizedString GACHA_RESULTS_OPEN_AGAIN = LocalizedString.Create("GACHA_RESULTS_OPEN_AGAIN", "Open Again");
    public static readonly LocalizedString STORE_NOT_AVAILABLE = LocalizedString.CreateString("Store Not Available");
    public static readonly LocalizedString STORE_NOT_SUPPORTED = LocalizedString.CreateString("Purchasing not supported on this device.");
    public static readonly LocalizedString STORE_INIT_IN_PROGRESS = LocalizedString.CreateString("Initializing ... Please try again shortly.");
}
