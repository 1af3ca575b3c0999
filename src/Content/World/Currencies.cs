using QV.Config;

namespace QV.Content;

public sealed class Currencies : Chapter
{
    public const string Gold = "gold", Gems = "gems", Stamina = "stamina", Experience = "xp", Honor = "honor", Renames = "renames", RaidTickets = "raid_tickets", WardrobeKeys = "wardrobe_keys", RaidHorns = "raid_horns", Pinballs = "pinballs",
        Applause = "applause", Bows = "bows", Steps = "steps", Trophies = "trophies", Masks = "masks", Dust = "dust";

    /// <summary>The time for one unit of stamina to recharge.</summary>
    public const int StaminaSeconds = 5 * 60;

    public const int SmallInLarge = 10;

    private const int PotionXp = 100, HornSeconds = 30 * 60, PinballSeconds = 20 * 60;

    public override void Write()
    {
        Currency(Gold, "Gold", "gold", starts: 5000, isInBar: true);
        Currency(Gems, "Gems", "gem", starts: 50, isInBar: true, one: "Gem");
        Currency(Stamina, "Stamina", "stamina", starts: 30, max: 30, rechargeSeconds: StaminaSeconds, isInBar: true);
        Currency(Experience, "Experience", "experience", isHidden: true);
        Currency(Honor, "Honour", "honour");
        Currency(RaidTickets, "Raid Tickets", "ticket", starts: 3, one: "Raid Ticket");
        Currency(RaidHorns, "Horn Calls", "raid_energy", starts: 5, max: 5, rechargeSeconds: HornSeconds, one: "Horn Call");
        Currency(Pinballs, "Pinballs", "pinball", starts: 1, max: 1, rechargeSeconds: PinballSeconds, one: "Pinball");
        Currency(WardrobeKeys, "Wardrobe Keys", "items/relics/brass_key", one: "Wardrobe Key");
        Currency(Masks, "Paper Masks", "event_token", one: "Paper Mask");
        Currency(Dust, "Costume Dust", "dust");
        Potions(AffinityID.Fire, "Ember Cordial", "Large Ember Cordial");
        Potions(AffinityID.Earth, "Moss Cordial", "Large Moss Cordial");
        Potions(AffinityID.Water, "Tide Cordial", "Large Tide Cordial");
        Potions(AffinityID.Light, "Sun Cordial", "Large Sun Cordial");
        Potions(AffinityID.Dark, "Moon Cordial", "Large Moon Cordial");
        Currency(Applause, "Applause", "vip_point", isHidden: true);
        // The points of leaderboards. Nobody can own or buy them.
        Currency(Bows, "Bows", "bows", isHidden: true, one: "Bow");
        Currency(Steps, "Dance Steps", "vip_point", isHidden: true, one: "Dance Step");
        Currency(Trophies, "Trophies", "trophy", isHidden: true, one: "Trophy");
        Currency(Renames, "Name Changes", "edit", starts: 1, isHidden: true);
    }

    /// <summary>The affinities that have a potion, in the order in which the shop sells them.</summary>
    public static readonly AffinityID[] Cordials = [AffinityID.Fire, AffinityID.Earth, AffinityID.Water, AffinityID.Light, AffinityID.Dark];

    /// <summary>Returns the potion of an affinity. Heroes of that affinity get 50% more experience from it.</summary>
    public static string PotionOf(AffinityID affinity) => $"potion_{affinity}".ToLowerInvariant();

    /// <summary>Returns the large potion of an affinity, which the workshop fills from <see cref="SmallInLarge"/> small ones.</summary>
    public static string LargePotionOf(AffinityID affinity) => $"{PotionOf(affinity)}_large";

    private void Potions(AffinityID affinity, string name, string largeName)
    {
        Potion(PotionOf(affinity), name, PotionXp);
        Potion(LargePotionOf(affinity), largeName, PotionXp * SmallInLarge);

        void Potion(string id, string name, int experience)
        {
            Currency(id, name, $"items/potions/{id}");
            Data.ExperiencePotions[id] = new(id, experience, affinity, experience * 3 / 2);
        }
    }

    /// <param name="max">0 for no limit.</param>
    /// <param name="isInBar">Whether the player's bar shows it all the time. The inventory lists the others.</param>
    /// <param name="one">The name of a single one, if players can read it beside an amount.</param>
    private void Currency(string id, string name, string icon, int starts = 0, int max = 0, int rechargeSeconds = 0, bool isHidden = false, bool isInBar = false,
        string? one = null)
    {
        var asset = Members.Complete(new Asset { AssetId = $"currency-{id}", AssetPath = $"pictures/icons/{icon}" });
        Data.Assets[asset.AssetId] = asset;
        Data.Currencies[id] = Members.Complete(new Currency
        {
            CurrencyId = id,
            Display = Text(name),
            DisplayOne = one is null ? null : Text(one),
            DisplayOrder = Data.Currencies.Count,
            StartingValue = starts,
            MaxValue = max,
            RechargeRate = rechargeSeconds * 1000,
            IsInventory = !isHidden && !isInBar,
            HideInUi = isHidden,
            SmallAssetId = asset.AssetId,
            LargeAssetId = asset.AssetId,
        });
    }
}
