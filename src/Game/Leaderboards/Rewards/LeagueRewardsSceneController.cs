using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists the rewards of a league, ribbon by ribbon.</summary>
public abstract class LeagueRewardsSceneController<TModel> : RewardsSceneController<TModel> where TModel : LeagueRewardsSceneModel
{
    private int _focusedSection;

    public override IEnumerator SetupAssetDependencies()
    {
        foreach (var ribbon in Model.League.AllRibbons) AssetLoader.AddSync<ObjectTemplate>(ConfigManager.Data.Assets[ribbon.BannerAssetId]);
        yield break;
    }

    protected override IEnumerable<ITableDataSourceSectionProvider> FindSections()
    {
        List<ITableDataSourceSectionProvider> sections = [];
        foreach (var ribbon in Model.League.AllRibbons)
        {
            if (ribbon.LeaderboardRibbonId == Model.FocusedRibbonId) _focusedSection = sections.Count;
            sections.AddRange(SectionsOf(ribbon));
        }
        return sections;
    }

    protected override void ScrollToFocus()
    {
        // Only once: later the player returns to where the list was.
        Model.FocusedRibbonId = null;
        if (_focusedSection > 0) TableRect.VerticalNormalizedPosition = TableRect.GetVerticalNormalizedPositionToSection(_focusedSection);
    }

    protected abstract IEnumerable<ITableDataSourceSectionProvider> SectionsOf(ILeaderboardRibbon ribbon);

    /// <summary>The banner is no button here.</summary>
    protected static void SetupBanner(SceneObject heading, ILeaderboardRibbon ribbon)
    {
        heading.Need<LeaderboardRibbonBanner>().Setup(ribbon, isButton: false);
        heading.GetOrAdd<DarkenButton>().Enabled = false;
    }
}
