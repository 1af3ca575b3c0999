using QV.Config;
using static QV.Content.Gates;

namespace QV.Content;

/// <summary>The shop that sells nothing but packs.</summary>
public sealed partial class Shops
{
    public const string LuggageOffice = "luggage_office";

    private void WriteLuggageOffice()
    {
        Shop(LuggageOffice, "The Luggage Office", [], restock: Day, price: 0);
        SellPack(Trunks.MothBall, "The Great", "Moth Ball", "moth_masquerade", Around(Festivals.Masquerade));
        SellPack(Trunks.DragonBasket, "The Dragon's", "Hamper", "dragon_parade", Around(Festivals.Matinee));
        SellPack(Trunks.TideChest, "The Tide", "Chest", "tide_festival", Around(Festivals.Tide));
        SellPack(Trunks.RoyalTrunk, "The King's", "Luggage", "royal_box", Trunks.Seated);
        SellPack(Trunks.StarTrunk, "A Trunk of", "Stars", "star_trunk", Trunks.Standing);
        Sell(LuggageOffice, OfferType.Gacha, Trunks.Parade, Large, ("background", Violet));
        Sell(LuggageOffice, OfferType.Gacha, Trunks.Picnic);
    }

    /// <summary>Shows a pack while the condition holds that it has too.</summary>
    private void SellPack(string pack, string title, string accent, string picture, Gate2 gate) =>
        Sell(LuggageOffice, OfferType.Gacha, pack, Banner, ("title", title), ("accent", accent), ("picture", $"pictures/packs/{picture}")).Gate2 = gate;
}
