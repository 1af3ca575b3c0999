using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Connects the views of a battle, and starts it.</summary>
public sealed partial class BattleSceneController
{
    /// <summary>The delay of the first turn's announcement in tutorial battles with a tip, in seconds.</summary>
    private const float LessonTurnDelay = 3;

    private static readonly string[] FirstBattles = ["main_1_battle1", "main_2_battle2", "main_3_battle3", "main_4_battle4"];

    public bool IsFirstLesson => TutorialManager.Instance.IsTutorialState("main_1_battle1");

    public float FirstTurnDelay => TutorialManager.Instance.IsTutorialState("main_2_battle2", "main_3_battle3") ? LessonTurnDelay : 0;

    private static bool IsGemCrushLesson =>
        TutorialManager.Instance.IsTutorialState("gemcrush_1_battle1") && !TutorialManager.Instance.IsTutorialState(FirstBattles);

    public override IEnumerator SetupLayout()
    {
        CoverAll();
        SkipButton.Object.Active = false;
        yield return null;
        if (StartError is not null || !Battle.HasBattle)
        {
            ShowStartError();
            yield break;
        }
        IntroWait = StartRoutineFast(SetupIntro());
        TeamUtil.Instance.SetTeamGroupForSituation(Model.TeamGroupIndex, Model.TeamIndex, Mission, sync: false);
        BundleManager.Instance.PurgeCache();
        ChromeManager.Instance.Cards.PurgeObjectPools();

        Battle.StateMachine.Send("Setup");
        World.Log.Info("BattleController starting");
        foreach (var observer in Observers()) Battle.AddObserver(observer);
        QuestName.Text = $"{QuestDisplay}";
        MissionName.Text = $"{Mission.Display}";
        Battle.GameInProgress = true;
        if (IsGemCrushLesson)
        {
            Battle.Battle.SetBoard(WithOverrides(static board => board.OverrideStartingGemIds = ConfigManager.Data.TutorialOverrides.TutorialGemCrushGemIds));
            if (Battle.BoardRenderController.IsAlive()) Battle.BoardRenderController.HintsPreferTeamUps = true;
        }

        var audio = Audio.Live() is { } player ? StartRoutineFast(player.Setup())?.SuppressErrorReport() : null;
        if (Battle.BattleTeamView.Live() is { } team) yield return team.Setup(Battle.Battle);
        if (audio is not null) yield return audio;
        SetupHud();
        SetupDebugTools();
        SetupGems();
        Battle.InvokeObservers(observer => observer.SetupWithConfig(Battle.BoardConfig));
        yield return SetupTutorial();
        yield return ConfigureStage();
        yield return WaitAndFlushBundleRefs();

        InterruptedBattle.Begin(Model);
        yield return Battle.Waves.Begin();
        World.Log.Info("BattleController started");
    }

    public override IEnumerator SetupTutorial()
    {
        TutorialManager.Instance.ActivateInstances();
        if (!IsFirstLesson || !Battle.HasBattle) yield break;
        var lesson = ConfigManager.Data.TutorialOverrides;
        Battle.Battle.SetBoard(WithOverrides(board =>
        {
            // Matches create no power gems yet.
            board.OverrideRequiredMatchCount(int.MaxValue);
            board.HintTime = lesson.TutorialBoardHintTime;
            board.MinMovesForNewBoard = lesson.TutorialBoardMinMovesForNewBoard;
            board.ExtraTimes = lesson.TutorialBoardExtraTimes;
        }));
        PauseButtonGroup.Active = false;
    }

    public IEnumerator ExplainRule(float seconds) => Tip.Explain(Mission, seconds);

    public IEnumerator? ShowLesson()
    {
        return IsGemCrushLesson ? Steps() : null;

        // If the game ends during the lesson, the next battle shows it again.
        static IEnumerator Steps()
        {
            yield return ModalManager.Instance.PushModal(new TutorialAnimaticModalModel { AnimaticGroupID = "gemcrush" });
            yield return TutorialManager.ReportHint("GemCrushHint");
        }
    }

    private LocalizedString? QuestDisplay => GameMode switch
    {
        MissionParentType.DungeonQuest => ConfigManager.Data.DungeonQuests.GetValueOrDefault(Mission.ParentId)?.Display,
        MissionParentType.Region => Mission.Region?.Display,
        _ => null,
    };

    private Board WithOverrides(Action<Board> change)
    {
        var board = Battle.Battle.Board.ShallowClone();
        change(board);
        return board;
    }

    private BattleAudio? Audio => Object.GetBelow<BattleAudio>();

    private IEnumerator ConfigureStage()
    {
        if (Battle.BattleView.Live() is { } view && Environment is { } environment
            && AssetLoader.GetSync<ObjectTemplate>(environment.AssetPath) is { } template)
            yield return view.ShowEnvironment(template);
    }

    /// <summary>All views are optional.</summary>
    private void FindViews()
    {
        Battle.BoardRenderController = PuzzleView.GetBelow<BoardRenderController>() ?? PuzzleView.Add<BoardRenderController>();
        Battle.BattleTeamView = TeamView.GetBelow<BattleTeamView>();
        Battle.BattleView = StageView.GetBelow<BattleView>();
    }

    /// <summary>Returns the observers in the order in which they are notified.</summary>
    private IEnumerable<IBattleControllerObserver> Observers()
    {
        foreach (var view in (SceneObject[])[PuzzleView, TeamView, StageView, HudView])
            if (view.GetBelow<IBattleControllerObserver>() is { } observer) yield return observer;
    }

    private void SetupHud()
    {
        HudBattle.Active = GameMode is MissionParentType.Region or MissionParentType.DungeonQuest or MissionParentType.PvP;
        HudRaidBoss.Active = GameMode == MissionParentType.RaidBoss;
        if (HudBattle.Active && Battle.TurnLimitExists()) UpdateTurns();
        if (HudRaidBoss.Active) SetupRaidBossHud();
        if ((Model.GuildWarEnemyPlayer ?? Model.PracticeBattleEnemy) is not { } opponent) return;
        HudOpponent.Object.Active = true;
        HudOpponent.Setup(
            Battle.Battle, opponent.SocialBasicInfo.Display, Model.GuildWarMatchDetails?.TheirGuildInfo?.DisplayTag ?? "", opponent.Heroes,
            Model.GuildWarEnemyPlayer?.HeroesKilled ?? []);
    }

    /// <summary>Passes the loaded packs of all gems to the board.</summary>
    private void SetupGems()
    {
        var (packs, packsByTemplate) = (new Dictionary<string, GemPack2>(), new Dictionary<ObjectTemplate, GemPack2>());
        var holder = new SceneObject("gem packs", Object) { Active = false };
        foreach (var gemType in Model.GemTypes)
        {
            if (AssetOf<ObjectTemplate>(gemType.GemPackAsset) is not { } template) continue;
            if (!packsByTemplate.TryGetValue(template, out var pack)) packsByTemplate[template] = pack = template.Make(holder).Need<GemPack2>();
            packs[gemType.GemTypeId] = pack;
        }
        Battle.BoardRenderController!.RenderBoard.GemPacks = packs;
        Battle.BoardRenderController.FxController.SetCallouts(Battle.BoardConfig.Rules.Callouts);
    }

    private T? AssetOf<T>(Asset? asset) where T : class => asset is null ? null : AssetLoader.GetSync<T>(asset);
}
