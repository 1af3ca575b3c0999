using QV.Config;
using QV.Server;
using Loot = QV.Config.LootItemType;

namespace QV.Content;

/// <summary>The gifts that members of a guild send to each other. What is in one is drawn when it is sent.</summary>
public sealed class Gifts : Chapter
{
    public override void Write()
    {
        Kind("bouquet", "Bonbon", "gift_bonbon", "For a fine performance.", rarity: 1,
            (4, Currency(Currencies.Gold, 400)), (3, Currency(Currencies.Stamina, 5)), (2, Currency(Currencies.PotionOf(AffinityID.Light), 1)),
            (2, Currency(Currencies.PotionOf(AffinityID.Water), 1)), (1, Currency(Currencies.Gems, 1)));
        Kind("ticket", "Umbrella", "gift_umbrella", "Against the rain machine. Somebody has hidden something in the handle.", rarity: 2,
            (3, Currency(Currencies.RaidTickets, 1)), (3, Currency(Currencies.Gold, 900)), (2, Currency(Currencies.Honor, 25)),
            (1, Currency(Currencies.Gems, 3)));
        Kind("hatbox", "Hatbox", "gift_hatbox", "There is a hat in it. There is something in the hat.", rarity: 3,
            (2, Currency(Currencies.Gems, 5)), (2, Currency(Currencies.WardrobeKeys, 1)), (1, Paint(AffinityID.Fire)), (1, Paint(AffinityID.Earth)),
            (1, Paint(AffinityID.Water)), (1, Paint(AffinityID.Light)), (1, Paint(AffinityID.Dark)));
        Kind("parcel", "Humming parcel", "gift_parcel", "It moves a little. The post office says that this is normal.", rarity: 4,
            (3, Currency(Currencies.Gems, 12)), (3, Currency(Currencies.Gold, 5_000)), (2, Currency(Currencies.WardrobeKeys, 3)),
            (1, new("scroll_crown", Loot.Scroll, 1)));
    }

    private static Profile.Reward Paint(AffinityID affinity) => new($"paint_{affinity}".ToLowerInvariant(), Loot.Catalyst, 2);

    private void Kind(string id, string name, string picture, string description, int rarity, params (int Weight, Profile.Reward Reward)[] contents)
    {
        Data.Gifts[id] = Members.Complete(new Gift
        {
            GiftId = id, Display = Text(name), IconAssetId = AssetOf($"pictures/icons/items/gifts/{picture}"), Description = Text(description),
            DisplayOrder = Data.Gifts.Count, MinRarityId = rarity, MaxRarityId = rarity,
        });
        Rules.LootTables[$"gift_{id}"] = new([.. contents.Select(static entry => new LootEntry(entry.Weight, entry.Reward))]);
    }
}
