using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shown for a screen that has no scene yet.</summary>
public sealed class PlaceholderSceneController : SceneController<SceneModel>
{
    private static readonly LocalizedString PLACEHOLDER_SOON = LocalizedString.Create("PLACEHOLDER_SOON", "Opening soon");

    [Set] public required Label Title { get; init; }

    public override SceneModel DebugSceneModel() => new NamedPlaceModel(Scene.__DEPRECATED__PvpTower);

    public override IEnumerator SetupLayout()
    {
        // The navigation bar shows the title, if there is one.
        var hasBar = Model!.ChromeLayout.HasFlag(ChromeLayout.NavigationBar);
        Title.Text = hasBar ? $"{PLACEHOLDER_SOON}" : Model.Title;
        if (hasBar) yield return SetupSections(ChromeManager.Instance, Model.NavigationBarContext);
        StartRoutine(SetupTutorial());
    }

    /// <summary>Doesn't show the hints for the screen, since they describe what isn't there yet.</summary>
    public override IEnumerator SetupTutorial()
    {
        ChromeManager.Instance.Chrome!.TabBar.SetupTabTutorials();
        yield break;
    }

    private IEnumerator SetupSections(ChromeManager chrome, string context)
    {
        if (Model is TeamPlaceModel team) return chrome.SetToTeamSegmentedBar(context, team.Section);
        if (Model is InboxPlaceModel inbox) chrome.SetToInboxSegmentedBar(context, inbox.Section);
        else NavigationBar.SetupNavigationItems(SceneManager.Instance.NavigationStackCount > 1 ? _ => BackButtonCallback() : null, Model!.Title);
        return RoutineUtil.Nothing();
    }
}
