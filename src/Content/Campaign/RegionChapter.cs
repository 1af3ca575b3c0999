using QV.Config;

namespace QV.Content;

/// <summary>One region of the campaign, with its missions in the order in which they are played.</summary>
public abstract class RegionChapter : MissionChapter
{
    private const int AllStarsGems = 30, CordialPercent = 40, PaintPercent = 40, ScrollPercent = 20, ScrollLevel = 12;

    /// <summary>How often gems fall that beat the enemies, compared with others. It makes heroes of that affinity worth their place.</summary>
    private const double BeatingGems = 1.5;

    /// <summary>The gold of a mission. It pays for using the potions of the same mission.</summary>
    internal static int GoldAt(int level) => 80 + 30 * level;

    /// <summary>The potions of a mission. Heroes that get them keep up with the level of the enemies.</summary>
    internal static int CordialsAt(int level) => 1 + level / 4;

    private string _region = "";
    private string _environment = "";
    private string _music = "";

    /// <param name="id">Also the name of the region's stage.</param>
    /// <param name="environment">That of its missions, if it isn't the one of the same name.</param>
    protected void Region(string id, string name, string music, string? environment = null)
    {
        (_region, _music, _environment) = (id, music, environment ?? id);
        var order = Array.IndexOf(Campaign.Regions, id);
        Data.Regions[id] = Members.Complete(new Region
        {
            RegionId = id, WorldId = Campaign.WorldOf(id), Display = Text(name), DisplayOrder = order, StartsUnlocked = order == 0,
            RewardCurrencyId = Currencies.Gems, RewardCurrencyAmount = AllStarsGems,
            MapAssetId = AssetOf($"templates/map/{id}"), MapTemplateIds = [],
        });
        // The other kind of map has its own header.
        if (Campaign.WorldOf(id) == Campaign.World) AddMapHeader(Data.Regions[id]);
        Data.RegionMissionIdsLookup[id] = new(id, []);
        // Games that lack the environment of a mission use this one.
        AddEnvironment(id);
        AddEnvironment(_environment);
    }

    /// <param name="id">The key of players' stored progress: never change or reuse it.</param>
    /// <param name="affinity">That of most enemies. Players see it, and gems that beat it fall more often.</param>
    /// <param name="level">The level that players see at its enemies, counted from 1. It rises through the campaign, and so do the rewards.</param>
    /// <param name="strength">The level at which these enemies usually are as strong as here. The command "simulate --fit" finds it.</param>
    protected MissionDraft Mission(string id, string name, AffinityID affinity, int level, int strength, string story = "")
    {
        var ids = Data.RegionMissionIdsLookup[_region].MissionIds;
        var mission = Members.Complete(new Mission
        {
            MissionId = id, ParentType = MissionParentType.Region, ParentId = _region, DisplayOrder = ids.Count, Display = Text(name), AffinityId = affinity,
            EnvironmentAssetId = _environment, MusicAssetId = _music, BossMusicAssetId = Music.Boss,
            PlayerXpGained = 8 + level, CurrencyId = Currencies.Stamina, CurrencyCost = 3 + level / 15, RaidTicketId = Currencies.RaidTickets, RaidTicketAmount = 1,
            CurrencyCardOfferId = Shops.SecondWind, RaidTicketCardOfferId = Shops.MoreTickets,
            AffinityPercentageInitial = GemsAgainst(affinity), AffinityPercentageGeneral = GemsAgainst(affinity),
        });
        if (story != "") mission.Details = Text(story);
        (mission.NodeAssetId, mission.NodeTemplateIds) = (AssetOf("templates/map/mission"), []);
        (mission.PopoverAssetId, mission.PopoverTemplateIds) = (AssetOf("templates/map/popover"), []);
        Data.Missions[id] = mission;
        ids.Add(id);
        var rules = Rules.Missions[id] = new([], GoldAt(level), [], []);
        var draft = new MissionDraft(this, mission, rules, level, strength).Features(Currency(Currencies.Gold, rules.Gold), Currency(Currencies.Experience, mission.PlayerXpGained));
        foreach (var kind in Currencies.Cordials) draft.Drops(CordialPercent, Currency(Currencies.PotionOf(kind), CordialsAt(level)));
        var kindName = affinity.ToString().ToLowerInvariant();
        draft.Drops(PaintPercent, new($"paint_{kindName}", LootItemType.Catalyst, 1));
        return level < ScrollLevel ? draft : draft.Drops(ScrollPercent, new($"scroll_{kindName}", LootItemType.Scroll, 1));
    }

    /// <summary>Returns how often gems of each affinity fall. In the first region, where players learn the game, they are all the same.</summary>
    private List<double> GemsAgainst(AffinityID affinity) =>
        [.. Enumerable.Range(1, (int)AffinityID.Health).Select(gem => _region != Campaign.Regions[0] && (AffinityID)gem == affinity.Weakness() ? BeatingGems : 1)];

    /// <summary>Adds the header above the region's map.</summary>
    private void AddMapHeader(Region region)
    {
        var id = region.RegionId;
        region.OverlayAssetId = AssetOf("templates/map/sign");
        var siblings = Campaign.Regions.Where(region => Campaign.WorldOf(region) == Campaign.WorldOf(id)).ToList();
        var at = siblings.IndexOf(id);
        region.OverlayTemplateIds =
        [
            AddTemplate($"region_{id}", ("region", id), ("chapter", $"CHAPTER {at + 1}"), ("previous", siblings.ElementAtOrDefault(at - 1) ?? ""), ("next", siblings.ElementAtOrDefault(at + 1) ?? "")),
        ];
    }
}
