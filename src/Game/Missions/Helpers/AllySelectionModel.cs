namespace QV;

/// <summary>The choice of an ally.</summary>
public abstract class AllySelectionModel : SceneModel
{
    /// <summary>The order and the filters of the lists. Null until the screen is first laid out.</summary>
    public CardFilterSpec? HeroSortSpec { get; set; }

    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
}
