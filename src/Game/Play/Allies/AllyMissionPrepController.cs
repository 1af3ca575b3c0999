using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the chosen ally and the mission, and sends him. The server's response arrives while the screen is leaving.</summary>
public sealed class AllyMissionPrepController : SceneController<AllyMissionPrepModel>, IStaticLocalizer
{
    private const float HopSeconds = 0.3f, HopWay = 300, UnrollSeconds = 0.2f;

    private static readonly LocalizedString
        ALLY_MISSION_PREP_DISPATCH = LocalizedString.Create("ALLY_MISSION_PREP_DISPATCH", "Dispatch Ally"),
        ALLY_MISSION_PREP_DISPATCHING = LocalizedString.Create("ALLY_MISSION_PREP_DISPATCHING", "Dispatching Ally..."),
        ALLY_MISSION_PREP_CANNOT_DISPATCH_HEADER = LocalizedString.Create("ALLY_MISSION_PREP_CANNOT_DISPATCH_HEADER", "CANNOT DISPATCH"),
        ALLY_MISSION_PREP_CANNOT_DISPATCH_BODY = LocalizedString.Create("ALLY_MISSION_PREP_CANNOT_DISPATCH_BODY", "Ally has removed you as a friend"),
        ALLY_MISSION_PREP_CANNOT_DISPATCH_OK = LocalizedString.Create("ALLY_MISSION_PREP_CANNOT_DISPATCH_OK", "OK"),
        ALLY_MISSION_PREP_BATTLE_SKILL_NONE = LocalizedString.Create("ALLY_MISSION_PREP_BATTLE_SKILL_NONE", "Battle Skill: None"),
        ALLY_MISSION_PREP_ALLY_FORMAT = LocalizedString.Create("ALLY_MISSION_PREP_ALLY_FORMAT", "Ally: {0}"),
        ALLY_MISSION_PREP_BEGIN_MISSION = LocalizedString.Create("ALLY_MISSION_PREP_BEGIN_MISSION", "Begin Mission"),
        ALLY_MISSION_PREP_SEND_ALLY = LocalizedString.Create("ALLY_MISSION_PREP_SEND_ALLY", "Send Ally"),
        ALLY_MISSION_PREP_MISSION_DURATION_FORMAT = LocalizedString.Create("ALLY_MISSION_PREP_MISSION_DURATION_FORMAT", "Mission Duration: {0}");

    private ThriftServer.ResponseWithErrors<StartAllyMissionResponse>? _missionStartResponse;

    [Set] public required DarkenButton DispatchButton { get; init; }
    [Set] public required CurrencyLabel DispatchButtonLabel { get; init; }

    /// <summary>The word beside the price.</summary>
    [Set] public required Label DispatchText { get; init; }

    [Set] public required AnimatedHero Helper { get; init; }
    [Set] public required LayoutRect HelperRibbon { get; init; }
    [Set] public required Label HelperGamerDisplay { get; init; }

    /// <summary>The hero's values, without a portrait.</summary>
    [Set] public required HeroCard HelperStats { get; init; }

    [Set] public required Label HelperSecondarySkillDisplay { get; init; }
    [Set] public required Label DetailsTop { get; init; }
    [Set] public required Label MissionDescriptionText { get; init; }
    [Set] public required Label MissionTimeText { get; init; }

    private static Data Data => ConfigManager.Data;

    private AllyMission Mission => Model.AllyMission;

    public override SceneModel DebugSceneModel()
    {
        var player = ProfileManager.Player;
        var ally = player.Friends?.Values.FirstOrDefault() ?? new(player.BasicInfo!.GamerId, player.BasicInfo.Display, player.BasicInfo.LastActivity, 0, 0, 0,
            0, player.Heroes!.Values.First().ConfigHeroId, 0);
        return new AllyMissionPrepModel(ally, Data.AllyMissions.Values.MaxBy(static mission => $"{mission.DescriptionDisplay}".Length)!.AllyMissionId);
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        var bar = NavigationBar;
        bar.SetupNavigationItems(_ => BackButtonCallback(), "");
        MissionHeading.Show(bar, ALLY_MISSION_PREP_BEGIN_MISSION, Mission);
        SetupDispatchButton();
        SetupDetails();
        // Creating the ally takes too long for the same frame.
        yield return null;
        SetupHelper();
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        StartRoutine(Enter());
        yield break;
    }

    /// <summary>A modal opened instead of the mission, such as the store for the missing currency.</summary>
    public override IEnumerator ModalDidDisappear(IModalController modal)
    {
        DispatchButton.Disabled = false;
        yield return null;
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        if (_missionStartResponse is not { } response) yield break;
        Hop(from: 0, to: HopWay, Ease.In);
        yield return response.Blocking($"{ALLY_MISSION_PREP_DISPATCHING}");
        _missionStartResponse = null;
        if (response.Error is { } error) ShowError(error);
        else LogStart();
    }

    private void SetupDispatchButton()
    {
        DispatchButton.Setup(_ => DispatchTapped());
        DispatchText.Text = $"{ALLY_MISSION_PREP_DISPATCH}".ToCapitals();
        DispatchButtonLabel.Setup(0, Data.Currencies.GetValueOrDefault(Mission.CostCurrencyId), Mission.CostCurrencyAmount, hideIfZero: true);
    }

    private void SetupDetails()
    {
        DetailsTop.Text = $"{ALLY_MISSION_PREP_SEND_ALLY}";
        MissionDescriptionText.Text = $"{Mission.DescriptionDisplay}";
        MissionTimeText.Text = ALLY_MISSION_PREP_MISSION_DURATION_FORMAT.Format(AllyMissionAllySelectionHeader.DurationOf(Mission));
    }

    private void SetupHelper()
    {
        var hero = Model.Ally.GetProfileHero(Data);
        HelperGamerDisplay.Text = ALLY_MISSION_PREP_ALLY_FORMAT.Format(Model.Ally.DisplayWithTag);
        HelperStats.Setup(hero, HelperStats, showScrim: false, showSkin: true);
        if (hero.ConfigHero.ActiveSkill is null or { HideInUi: true }) HelperSecondarySkillDisplay.Text = $"{ALLY_MISSION_PREP_BATTLE_SKILL_NONE}";
        Helper.Setup(hero);
    }

    private void DispatchTapped()
    {
        DispatchButton.Disabled = true;
        PlayerUtils.EnterAllyMissionFlowIfAllowed(Model.AllyMissionId, Scene.AllyMissionPrep, () =>
        {
            _missionStartResponse = ThriftServer.Instance.SendWithErrors(new StartAllyMissionRequest(Model.AllyMissionId, Model.Ally.GamerId));
            foreach (var record in SceneManager.Instance.NavigationStack)
                if (record.Model.Scene == Scene.AllyMissionAllySelection) record.Model.RemoveFromStack = true;
            SceneManager.Instance.PopScene();
        });
    }

    private static void ShowError(Error error)
    {
        if (error.ErrorReason == ErrorReason.AllyMission_AllyNotFriend)
        {
            ErrorPopup.ShowAlertOne($"{ALLY_MISSION_PREP_CANNOT_DISPATCH_HEADER}", $"{ALLY_MISSION_PREP_CANNOT_DISPATCH_BODY}",
                $"{ALLY_MISSION_PREP_CANNOT_DISPATCH_OK}");
            PollingManager.Instance.ForcePollAll();
        }
        else
            ErrorPopup.ShowAlertOne($"{ALLY_MISSION_PREP_CANNOT_DISPATCH_HEADER}", error.PlayerText ?? $"{LocalizedErrorStrings.GENERIC_ERROR_BODY}",
                $"{ALLY_MISSION_PREP_CANNOT_DISPATCH_OK}");
    }

    private void LogStart()
    {
        var player = ProfileManager.Player;
        if (player.AllyMissions?.GetValueOrDefault(Model.AllyMissionId) is { } started) Analytics.Instance.AllyMissionStart(started);
        if (Model.Ally.InSameGuild(player))
            Analytics.Instance.GuildMissionSend(player.GuildInfo!, Model.Ally.GamerId, Analytics.MissionType.AllyMission, Model.AllyMissionId);
    }

    private IEnumerator Enter()
    {
        HelperRibbon.LocalScale = new(0, 1, 1);
        HelperRibbon.ScaleTo(Vector3.One, UnrollSeconds, Ease.Out);
        while (!Helper.IsLoaded) yield return null;
        Hop(from: -HopWay, to: 0, Ease.BackOut);
    }

    /// <summary>Moves the hero horizontally. Both positions are offsets from the normal one.</summary>
    private void Hop(float from, float to, Ease ease)
    {
        var place = Helper.Rect.AnchoredPosition;
        Helper.Count(from, to, HopSeconds, x => Helper.Rect.AnchoredPosition = place + new Vector2(x, 0), ease);
    }
}
