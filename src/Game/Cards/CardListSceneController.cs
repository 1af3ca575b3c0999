using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>A screen that only lists cards.</summary>
public abstract class CardListSceneController<T> : SceneController<T> where T : SceneModel
{
    [Set] public required CardTable Cards { get; init; }

    /// <summary>The tab of the team's bar that the screen belongs to. Null for a screen with a title and a back button.</summary>
    protected virtual TeamSegmentedBar? TeamTab => null;

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        if (TeamTab is { } tab) yield return ChromeManager.Instance.SetToTeamSegmentedBar(Model.NavigationBarContext, tab);
        else
        {
            SetupNavigationBar();
            yield return CardUtil.WaitForSeenItems();
        }
        Cards.Sections.AddRange(CreateSections());
        Cards.Reload();
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator SetupTutorial()
    {
        if (TeamTab is not null) ChromeManager.Instance.Chrome.TabBar.SetupTabTutorials();
        return base.SetupTutorial();
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Cards.Table.PlayRowEntrance();
        yield break;
    }

    public override void ControllerDidDisappear() => Cards.Recycle();

    public override void BackButtonCallback()
    {
        if (TeamTab is null) base.BackButtonCallback();
        else StartupManager.AskToQuit();
    }

    protected abstract IEnumerable<CardTableSection> CreateSections();
}
