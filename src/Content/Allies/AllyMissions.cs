using QV.Config;
using QV.Profile;
using QV.Server;

namespace QV.Content;

/// <summary>The missions of allies: the longer an ally is away, the more he brings.</summary>
public sealed class AllyMissions : Chapter
{
    public override void Write()
    {
        Mission("fetch_props", "Fetch the Props", "Somebody has to carry them, for gold, gems or keys.", rank: 2, minutes: 30, Currencies.Gold, 100, spins: 2,
            (6, Currency(Currencies.Gold, 600)), (3, Currency(Currencies.Gems, 3)), (2, Currency(Currencies.WardrobeKeys, 1)), (1, Gift("bouquet", 1)));
        Banner(Mission("beacon_watch", "Beacon Watch", "Keep the lighthouse burning, for gold, cordials, paint or gems.", rank: 2, minutes: 240, Currencies.Stamina, 10, spins: 5,
                (6, Currency(Currencies.Gold, 1_200)), (5, Currency(Currencies.PotionOf(AffinityID.Water), 6)), (4, Paint("water", 2)), (2, Currency(Currencies.Gems, 8)), (1, Hero("r1_water_mage"))),
            "lighthouse", "The lamp must not go out");
        Mission("paint_scenery", "Paint the Scenery", "Bring an old shirt. What is left of the paint is yours.", rank: 4, minutes: 120, Currencies.Gold, 400, spins: 3,
            (2, Paint("fire", 2)), (2, Paint("earth", 2)), (2, Paint("water", 2)), (2, Paint("light", 2)), (2, Paint("dark", 2)));
        Mission("moth_watch", "Moth Watch", "Count them by the last lamp, for keys, cordials or a shard.", rank: 6, minutes: 60, Currencies.Gold, 600, spins: 3,
                (4, Currency(Currencies.WardrobeKeys, 2)), (4, Currency(Currencies.PotionOf(AffinityID.Dark), 6)), (1, new("shard_r4_dark_herald_ember", LootItemType.Catalyst, 1)))
            .Gate2 = new() { Operator = new(GateOp.AND, [new() { Rank = new() { Unlock = 6 } }, new() { Event = new([Festivals.Matinee], EventPhases.PreviewMainRecap) }]) };
    }

    private static Reward Paint(string affinity, int amount) => new($"paint_{affinity}", LootItemType.Catalyst, amount);

    /// <param name="spins">How many of the rewards the ally brings.</param>
    /// <param name="loot">The possible rewards with their weights.</param>
    private AllyMission Mission(string id, string name, string description, int rank, int minutes, string currency, int cost, int spins, params (int Weight, Reward Reward)[] loot)
    {
        const int CooldownPercent = 10;
        Rules.LootTables[id] = new([.. loot.Select(static entry => new LootEntry(entry.Weight, entry.Reward))]);
        return Data.AllyMissions[id] = Members.Complete(new AllyMission
        {
            AllyMissionId = id, Display = Text(name), DescriptionDisplay = Text(description), DisplayOrder = Data.AllyMissions.Count, Gate2 = new() { Rank = new() { Unlock = rank } },
            CostCurrencyId = currency, CostCurrencyAmount = cost, AllyHonorPoints = 10, GuildHonorPoints = 10,
            MissionDurationSeconds = minutes * 60, CooldownDurationSeconds = minutes * 60 * CooldownPercent / 100, LootTableIds = [id], LootTableSpins = [spins],
        });
    }

    /// <summary>Adds a picture above the choice of the ally.</summary>
    private void Banner(AllyMission mission, string template, string text)
    {
        mission.AssetId = AssetOf($"templates/allies/{template}");
        mission.TemplateIds = [AddTemplate($"errand_{mission.AllyMissionId}", ("title", mission.Display.Value!), ("text", text))];
    }
}
