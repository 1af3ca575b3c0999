using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The results of a victory. They are revealed step by step the first time, and shown at once later.</summary>
public sealed partial class MissionSuccessSceneController : SceneController<MissionSuccessSceneModel>, IStaticLocalizer
{
    private static readonly LocalizedString MISSION_SUCCESS_TREASURES = LocalizedString.Create("MISSION_SUCCESS_TREASURES", "TREASURES");
    private static readonly LocalizedString MISSION_SUCCESS_WIN_IN_ONE = LocalizedString.Create("MISSION_SUCCESS_WIN_IN_ONE",
        "You completed the mission in 1 turn");
    private static readonly LocalizedString MISSION_SUCCESS_WIN_IN_MULTIPLE_FORMAT = LocalizedString.Create("MISSION_SUCCESS_WIN_IN_MULTIPLE_FORMAT",
        "You completed the mission in {0} turns");
    private static readonly LocalizedString MISSION_SUCCESS_MASTER_IN_ONE = LocalizedString.Create("MISSION_SUCCESS_MASTER_IN_ONE",
        "Master the mission by completing it in 1 turn");
    private static readonly LocalizedString MISSION_SUCCESS_MASTER_IN_MULTIPLE_FORMAT = LocalizedString.Create("MISSION_SUCCESS_MASTER_IN_MULTIPLE_FORMAT",
        "Master the mission by completing it in {0} turns or less");
    private static readonly LocalizedString MISSION_SUCCESS_FTUX_STRING = LocalizedString.Create("MISSION_SUCCESS_FTUX_STRING",
        "Congratulations on your first victory! Tap continue below to take the next step on your Vantorial adventure.");
    private static readonly LocalizedString MISSION_SUCCESS_MISSION_MASTERY = LocalizedString.Create("MISSION_SUCCESS_MISSION_MASTERY", "MISSION MASTERY");
    private static readonly LocalizedString MISSION_SUCCESS_FIRST_VICTORY_REWARDS = LocalizedString.Create("MISSION_SUCCESS_FIRST_VICTORY_REWARDS",
        "First Victory Rewards!");
    private static readonly LocalizedString MISSION_SUCCESS_FIRST_VICTORY_REWARD = LocalizedString.Create("MISSION_SUCCESS_FIRST_VICTORY_REWARD",
        "First Victory Reward!");
    private static readonly LocalizedString MISSION_SUCCESS_YOUR_ALLY = LocalizedString.Create("MISSION_SUCCESS_YOUR_ALLY", "YOUR ALLY");

    private const string FirstBattleLesson = "main_1_battle1", AddFriendLesson = "addfriend_1_wait", AddFriendToast = "AddFriendHint";

    /// <summary>The minimum fill of the bar, so that it never looks empty.</summary>
    private const float LeastMastery = 0.1f;

    /// <summary>The units by which the title is higher if there are no stars above it.</summary>
    private const float RiseWithoutStars = 36;

    private readonly List<RewardView> _firstVictoryCards = [], _treasureCards = [];
    private bool _showTextSection;
    private float _mastery;

    // --- The title

    /// <summary>The ribbon and its text.</summary>
    [Set] public required Group VictoryTitle { get; init; }

    /// <summary>The leader, and two of the team.</summary>
    [Set] public required List<AsyncSkeleton> Team { get; init; }

    [Set] public required Group TeamGroup { get; init; }
    [Set] public required SceneObject Glow { get; init; }
    [Set] public required SceneObject Explosion { get; init; }
    [Set] public required Group StarsRoot { get; init; }
    [Set] public required List<Image> FilledStars { get; init; }
    [Set] public required List<SceneObject> StarEffects { get; init; }

    // --- The middle, which shows one thing after another

    [Set] public required Group AnimatedArea { get; init; }
    [Set] public required Label AnimatedAreaText { get; init; }
    [Set] public required Group MissionMasterySection { get; init; }

    /// <summary>The maximum turns for two and for three stars.</summary>
    [Set] public required List<Label> MoveCountTexts { get; init; }

    [Set] public required Label WinInText { get; init; }
    [Set] public required HudBar MovesBar { get; init; }
    [Set] public required List<Image> BarStars { get; init; }

    /// <summary>The parent of the large card of a reward.</summary>
    [Set] public required SceneObject LootArea { get; init; }

    [Set] public required Group FirstVictoryHeader { get; init; }
    [Set] public required Label FirstVictoryText { get; init; }
    [Set] public required SceneObject FirstVictoryEffect { get; init; }
    [Set] public required Label TextSection { get; init; }

    // --- The rest

    [Set] public required Group TreasuresSection { get; init; }
    [Set] public required Label TreasuresHeaderText { get; init; }
    [Set] public required ScrollView TreasuresScrollRect { get; init; }

    /// <summary>Shows one reward in the row.</summary>
    [Set] public required ObjectTemplate RewardTemplate { get; init; }

    /// <summary>Plays with each large card.</summary>
    [Set] public SoundClip? RewardSound { get; init; }

    [Set] public required Group ContinueGroup { get; init; }
    [Set] public required DarkenButton ContinueButton { get; init; }

    /// <summary>Covers the screen while touches speed up the reveal.</summary>
    [Set] public required SceneObject TouchDetector { get; init; }

    /// <summary>Whether the reveal has ended.</summary>
    public bool AnimationComplete { get; private set; }

    private static Data Data => ConfigManager.Data;
    private static Player Player => ProfileManager.Player;

    private Mission Mission => Model.Mission;

    private int StarCount => Model.MoveCount <= Mission.ThreeStarMoveAmount ? 3 : Model.MoveCount <= Mission.TwoStarMoveAmount ? 2 : 1;

    public override SceneModel DebugSceneModel() => MissionSuccessSceneModel.Preview(World.Random);

    public override IEnumerator SetupAssetDependencies()
    {
        while (!Model.IsResponseDone) yield return null;
        if (Model.ShowAnimations) Model.ReportRaidTicket();
    }

    public override IEnumerator SetupLayout()
    {
        if (Model.IsRefused)
        {
            Model.ShowAnimations = false;
            SceneManager.Instance.PopScene();
            yield break;
        }
        if (Model.PlayVictoryMusic) PlayMusic();
        SetupTeam();
        SetupMissionMastery();
        SetupRewards();
        _showTextSection = TutorialManager.Instance.IsTutorialState(FirstBattleLesson);
        TextSection.Text = $"{MISSION_SUCCESS_FTUX_STRING}";
        SetupHelperSection();
        ContinueButton.Setup(_ => OnContinueButtonTapped());
        yield return null;

        TouchDetector.Active = Model.ShowAnimations;
        if (Model.ShowAnimations) PrepareForAnimatingResults();
        else LoadResults();
        TreasuresScrollRect.HorizontalNormalizedPosition = Model.TreasuresHorizontalPosition;
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        while (AudioManager.Instance.LoadingMusic) yield return null;
        if (!Model.ShowAnimations) yield break;
        yield return Wait.Seconds(0.1);
        StartRoutine(AnimateResults());
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        ReleaseSkipBlocker();
        Model.TreasuresHorizontalPosition = TreasuresScrollRect.HorizontalNormalizedPosition;
        Model.ShowAnimations = Model.PlayVictoryMusic = false;
        yield break;
    }

    public override void ControllerDidDisappear()
    {
        foreach (var card in _firstVictoryCards.Concat(_treasureCards)) card.Release();
        ReleaseHelperCard();
    }

    /// <summary>Skips the tutorial if the results are shown again.</summary>
    public override IEnumerator SetupTutorial()
    {
        while (!SceneManager.Instance.InteractionEnabled || !AnimationComplete)
        {
            if (!Model.ShowAnimations) yield break;
            yield return null;
        }
        PointAtAddFriend();
        TutorialManager.Instance.ActivateInstances();
    }

    private static void PlayMusic()
    {
        var (fade, settings) = (AudioManager.PlayAudioSetting.DefaultFadeAudioSetting(), Data.Settings);
        AudioManager.Instance.PlayAudioList([fade, fade], [settings.BattleWinMusicId, AudioManager.SceneMusicId]);
    }

    /// <summary>Shows the team of the battle, which is the default team now.</summary>
    private void SetupTeam()
    {
        var (_, team) = TeamUtil.Instance.GetTeamForSituation(Mission);
        var heroes = team.GetEquippedHeroes(Player.Heroes ?? []);
        foreach (var (place, figure) in Team.Index())
        {
            var hero = heroes.ElementAtOrDefault(place);
            var asset = hero?.HeroAsset;
            figure.Setup(asset?.BundleId, asset?.GetAnimAssetPath(), AssetType.HeroAnimated);
        }
    }

    private void SetupMissionMastery()
    {
        var (moves, two, three) = (Model.MoveCount, Mission.TwoStarMoveAmount, Mission.ThreeStarMoveAmount);
        (MoveCountTexts[0].Text, MoveCountTexts[1].Text) = ($"{two}", $"{three}");
        WinInText.Text = moves > three
            ? three == 1 ? $"{MISSION_SUCCESS_MASTER_IN_ONE}" : MISSION_SUCCESS_MASTER_IN_MULTIPLE_FORMAT.Format(three)
            : moves == 1 ? $"{MISSION_SUCCESS_WIN_IN_ONE}" : MISSION_SUCCESS_WIN_IN_MULTIPLE_FORMAT.Format(moves);
        // Two stars are in the middle of the bar, three at its end.
        var length = (two - three) * 2f;
        _mastery = length <= 0 ? 0 : Math.Clamp((length - Math.Max(0, moves - three)) / length, LeastMastery, 1);
    }

    private void SetupRewards()
    {
        foreach (var reward in MissionRewards.FirstVictory(Model.FirstVictoryRewards, Mission).Where(LootUtils.HasCard))
            _firstVictoryCards.Add(MakeCard(reward, isFirstVictory: true));
        foreach (var reward in MissionRewards.Treasures(Model.DroppedRewards, Model.MissionXpGained, Data.Settings).Where(LootUtils.HasCard))
            _treasureCards.Add(MakeCard(reward, isFirstVictory: false));
        TreasuresHeaderText.Text = $"{MISSION_SUCCESS_TREASURES}";
        TreasuresSection.Object.Active = _firstVictoryCards.Count + _treasureCards.Count > 0;
    }

    private RewardView MakeCard(Reward reward, bool isFirstVictory)
    {
        var view = RewardTemplate.Make(TreasuresScrollRect.Content.Object).Need<RewardView>();
        view.Setup(reward, isFirstVictory);
        return view;
    }

    /// <summary>Shows the final state, without the reveal.</summary>
    private void LoadResults()
    {
        _animation.IsSkipped = true;
        CheerTeam();
        var stars = Model.ShowMoveCount ? StarCount : 0;
        for (var i = 0; i < FilledStars.Count; i++) FilledStars[i].Object.Active = i < stars;
        if (!Model.ShowMoveCount) ArrangeWithoutStars();
        MissionMasterySection.Object.Active = FirstVictoryHeader.Object.Active = false;
        HelperSection.Object.Active = Model.Helper is not null;
        TextSection.Object.Active = Model.Helper is null && _showTextSection;
        AnimatedArea.Object.Active = Model.Helper is not null;
        AnimatedAreaText.Text = $"{MISSION_SUCCESS_YOUR_ALLY}";
        if (Model.Helper is null && !_showTextSection && _treasureCards.Concat(_firstVictoryCards).Any())
            (_treasureCards.LastOrDefault() ?? _firstVictoryCards[^1]).ShowLarge(LootArea);
    }

    private void ArrangeWithoutStars()
    {
        StarsRoot.Object.Active = false;
        foreach (var part in new[] { VictoryTitle.Rect, TeamGroup.Rect, Glow.Rect }) part.AnchoredPosition += new System.Numerics.Vector2(0, RiseWithoutStars);
    }

    private void OnContinueButtonTapped()
    {
        Model.RemoveFromStack = true;
        SceneManager.Instance.PopScene();
    }
}
