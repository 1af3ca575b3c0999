namespace QV;

/// <summary>Lists all heroes of the game, including those that the player has never owned.</summary>
[Place("HeroBook")]
public sealed class HeroBookSceneModel() : TeamPlaceModel(Scene.HeroBook, TeamSegmentedBar.HeroBook)
{
    /// <summary>The sort and filter settings. They are only kept while the player looks at a hero's page.</summary>
    public CardFilterSpec? HeroSortSpec { get; set; }

    public bool KeepHeroSortSpecOnDismiss { get; set; }
}
