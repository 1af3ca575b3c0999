namespace QV;

/// <summary>Everybody there is, met or not.</summary>
[Place("HeroBook")]
public sealed class HeroBookSceneModel() : TeamPlaceModel(Scene.HeroBook, TeamSegmentedBar.HeroBook)
{
    /// <summary>How the player has sorted and filtered the book. It is forgotten unless he has only looked at a hero.</summary>
    public CardFilterSpec? HeroSortSpec { get; set; }

    public bool KeepHeroSortSpecOnDismiss { get; set; }
}
