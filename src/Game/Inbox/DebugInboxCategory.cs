using System.Collections;
using QV.Protocol;
using QV.Protocol.Debug;

namespace QV;

public sealed class DebugInboxCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.Inbox;

    protected override void SetupLayout()
    {
        AddCategoryButton("Inbox & Gifts 💌");
        AddButton("Force Claim Inbox Messages", static () => new ForceClaimInboxMessagesRequest());
        AddButton("Reset Inbox Messages", static () => new UnclaimAdminMessagesRequest());
        AddButton("Give Gems Pass 💎", OnGiveGemsPass);
        AddButton("Give Gifts 🎁", static () => new GiveGiftsRequest());
        AddButton("Give Inbox Message 📩", static () => new AddInboxGiftRequest());
        AddButton("Give Auto Gacha Gifts 🎁", static () => new GiveAutoGachaGiftsRequest());
        AddButton("Reset Vip InboxCampaign", static () => new InboxCampaignResetClaimRequest { InboxCampaignId = "stage_pass" });
        AddButton("Reset Debug InboxCampaign", static () => new InboxCampaignResetClaimRequest { InboxCampaignId = "tea" });
        foreach (var gift in (ConfigManager.Data.DebugInboxGifts ?? []).Values.OrderBy(static gift => gift.DisplayOrder))
            AddButton(gift.Display, () => new GiveInboxGiftRequest(gift.DebugInboxGiftID));
    }

    /// <summary>Buys the first pass without paying, unless the player has it.</summary>
    private static IEnumerator OnGiveGemsPass()
    {
        if (RecurringProductUtil.GetRecurringStoreProducts().FirstOrDefault() is not { StoreProductId: var id } || RecurringProductUtil.IsProductActive(id))
            yield break;
        yield return ThriftServer.Instance.SendWithErrors(new PurchaseItemRequest { EditorPayload = new(id) }).Blocking("Gems Pass");
    }
}
