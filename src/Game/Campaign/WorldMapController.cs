using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>The common part of both kinds of map: the bar above them, which shows the event of the world.</summary>
public abstract class WorldMapController<T> : SceneController<T> where T : SceneModel
{
    private const string NameHint = "NameHint";

    private Routine? _eventWatch;

    protected static Data Data => ConfigManager.Data;

    /// <summary>The current region.</summary>
    protected abstract Region Region { get; }

    public override IEnumerator SetupTutorial()
    {
        while (!SceneManager.Instance.InteractionEnabled) yield return null;
        TutorialManager.Instance.DebugLogTutorialStates();
        if (AsksForName) StartRoutine(AskForName());
        UserPromptUtils.Instance.ReportLinkAccountHint();
        ChromeManager.Instance.Chrome.TabBar.SetupTabTutorials();
        yield return base.SetupTutorial();
    }

    protected virtual void FillNavigationBar(NavigationBar bar) { }

    /// <summary>Shows the phase of the event of the map's world.</summary>
    protected void EventInfoRefresh()
    {
        _eventWatch?.Stop();
        var gate = Region.World!.Gate2;
        var info = gate is null ? null : UnlockUtils.GetEventInfo(gate, unionPhases: false);
        var bar = NavigationBar;
        bar.SetupNavigationItems(_ => BackButtonCallback(), Model.Title);
        FillNavigationBar(bar);
        bar.ShowCurrencies(gate is null || info?.Phase is EventPhase.NonEvent or EventPhase.Main ? Region.World.DisplayCurrencyIds : []);
        if (info is { Phase: not EventPhase.NonEvent }) _eventWatch = StartRoutine(WatchEvent(info.EndTime));
    }

    private static bool AsksForName => TutorialManager.Instance.IsTutorialState(Config_TutorialConstants.name_2_prompt)
        && ProfileManager.Player.GetCurrency(Data.Settings.AvailableRenamesCurrencyId) is { Amount: > 0 };

    /// <summary>Also stores that the player was asked, so that keeping the name counts too.</summary>
    private IEnumerator AskForName()
    {
        var report = new ModalAnswer<ThriftServer.Response<ShownHintResponse>>(given => ModalManager.Instance.PushModal(new ChangePlayerDisplayModel
        {
            NameChangedCallback = () => given(TutorialManager.ReportHint(NameHint)), ScrimTappedCallback = static () => { },
        }));
        yield return report;
        if (!report.IsGiven) yield break;
        yield return report.Value;
        yield return TutorialManager.Instance.SetupScene();
        yield return SetupTutorial();
    }

    private IEnumerator WatchEvent(DateTime end)
    {
        const double Interval = 0.5;
        do yield return Wait.Seconds(Interval);
        while (ServerTimeManager.Instance.GetUTC() <= end);
        EventInfoRefresh();
    }
}
