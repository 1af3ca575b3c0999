using QV.Config;

namespace QV.Content;

/// <summary>The worlds of the campaign. Each region is a chapter of its own, derived from <see cref="RegionChapter"/>.</summary>
public sealed class Campaign : Chapter
{
    public const string World = "theatre", Upstairs = "upstairs";

    /// <summary>All regions, in the order in which they are played.</summary>
    public static readonly string[] Regions = ["moonlit_meadow", "ember_bazaar", "tide_pool", "thorn_garden", "attic_of_stars", "grand_theatre"];

    private const int RegionsBelow = 3;

    /// <summary>Players reach this rank if they win each mission below once.</summary>
    private const int UpstairsRank = 8;

    public static string WorldOf(string region) => Array.IndexOf(Regions, region) < RegionsBelow ? World : Upstairs;

    /// <summary>Returns all missions in the order in which they are played. Those outside of the campaign come last.</summary>
    internal static IEnumerable<Mission> MissionsInOrder(Data data) =>
        data.Missions.Values.OrderBy(static mission => Array.IndexOf(Regions, mission.ParentId) is >= 0 and var at ? at : Regions.Length);

    public override void Write()
    {
        Open(World, "The Paper Theatre", WorldMapType.RegionMap, rank: 1, "tower");
        Open(Upstairs, "Behind the Scenes", WorldMapType.CampaignMap, UpstairsRank, "theatre");
    }

    /// <param name="building">The picture of the world on the selection screen. It is grey while the world is locked.</param>
    private void Open(string id, string name, WorldMapType map, int rank, string building)
    {
        var (open, closed) = (AssetOf($"pictures/map/{building}"), AssetOf($"pictures/map/{building}_locked"));
        Data.Worlds[id] = Members.Complete(new World
        {
            WorldId = id, Display = Text(name), DisplayOrder = Data.Worlds.Count, MapType = map,
            TotemAssetId = AssetOf(id == World ? "templates/map/totemCampaign" : "templates/map/totem"), TotemTemplateIds = [AddTemplate($"world_{id}", ("patch", "#b87ac8"), ("open", open), ("closed", closed))],
            TotemTemplatePrefetch = [new(TemplateSymbolType.Sprite, open), new(TemplateSymbolType.Sprite, closed)],
            Gate2 = new() { Rank = new() { Unlock = rank } }, SituationIds = [Situations.Mission],
        });
        Data.WorldRegionIdsLookup[id] = new(id, [.. Regions.Where(region => WorldOf(region) == id)]);
    }
}
