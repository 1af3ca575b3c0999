namespace QV;

/// <summary>
/// A placeholder for a screen that isn't built yet. When a real model declares the same place, it replaces this one.
/// </summary>
public sealed class NamedPlaceModel(Scene scene, string argument = "") : PlaceModel(scene, scene.ToString())
{
    /// <summary>The id of the item to show.</summary>
    public string Argument => argument;

    public override string AnalyticsDetails => argument;

    public override TabBar.TabBarButton Tab => Scene switch
    {
        Scene.CampaignMap or Scene.RegionMap or Scene.DungeonQuest => TabBar.TabBarButton.Play,
        _ => TabBar.TabBarButton.None,
    };

    public override string Title => Scene switch
    {
        Scene.CampaignMap or Scene.RegionMap => $"{PlaceholderTitles.Map}",
        _ => base.Title,
    };
}
