using System.Collections;
using QV.Config;
using QV.Protocol.Debug;
using Vantorial.Engine;

namespace QV;

/// <summary>The tools for developers. They show only while the debug options are on, and need a server for developers.</summary>
public sealed partial class BattleSceneController
{
    /// <summary>The stored setting that shows the buttons for boards. On by default.</summary>
    public const string COPY_PASTE_BOARD_KEY = "COPY+PASTE+BOARD";

    /// <summary>The mode of a battle whose scene is started directly.</summary>
    [Set] public MissionParentType DebugGameMode { get; init; }

    /// <summary>Whether the player is shown as the previous attacker after each attack on a raid boss.</summary>
    [Set] public bool DebugRaidBossSelfGhost { get; init; }

    /// <summary>Starts the quick setup in the first battle of a new account.</summary>
    [Set] public required DarkenButton DebugButton { get; init; }

    [Set] public required DebugBattleSkip DebugBattleSkip { get; init; }

    /// <summary>The parent of the buttons that all other battles have.</summary>
    [Set] public required SceneObject DebugTools { get; init; }

    /// <summary>Sample data: a mission of the campaign, with the first team.</summary>
    public override SceneModel DebugSceneModel()
    {
        var (data, options) = (ConfigManager.Data, World.Service<BattleDebugOptions>());
        var region = data.WorldRegionIdsLookup[data.Settings.CampaignWorldId].RegionIds[0];
        var mission = options.DebugMissionId is { Length: > 0 } id ? id : data.RegionMissionIdsLookup[region].MissionIds[0];
        var model = BattleSceneModel.CreateMissionModel(mission, helper: null, groupIndex: 0, teamIndex: 0, scrollsList: [], World.Random.Next(), debug: false);
        model.DebugOptions = options;
        return model;
    }

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        var options = World.Service<BattleDebugOptions>();
        // Skips the questions for new players, which would cover the results.
        StartupManager.Instance.LegalizedSetup();
        // The same seed always gives the same battle, for screenshots.
        ConfigManager.Data.SharedExpressionContext.Random = new(World.Random.Next());
        if (options.Heroes is { Length: > 0 } heroes)
        {
            // Lessons would restrict the moves.
            yield return ThriftServer.Instance.Send(new ClearAllTutorialStatesRequest());
            // The slots for relics need a rank.
            for (var ranks = ConfigManager.Data.PlayerLevelCurve.Count; ranks > 0 && ProfileManager.Player.MaxRelicsPerTeam < options.Relics.Length; ranks--)
                yield return ThriftServer.Instance.Send(new LevelUpRequest());
            yield return DebugBattles.GiveTeam("Debug", heroes, options.Relics);
        }
        if (options.DebugMissionId is { Length: > 0 } mission)
        {
            yield return ThriftServer.Instance.Send(new UnlockAllMissionsRequest());
            // Later regions need a rank, too.
            for (var ranks = ConfigManager.Data.PlayerLevelCurve.Count; ranks > 0 && !ConfigManager.Data.Missions[mission].IsUnlocked(); ranks--)
                yield return ThriftServer.Instance.Send(new LevelUpRequest());
        }
        if (DebugGameMode is MissionParentType.Region or MissionParentType.DungeonQuest) callback(DebugSceneModel());
        else
        {
            yield return DebugBattles.Create(DebugGameMode, model =>
            {
                model.DebugOptions = options;
                callback(model);
            });
        }
    }

    private void SetupDebugTools()
    {
        if (World.Service<BattleDebugOptions>() is { MeasuresPerformance: true } options)
        {
            options.MeasuresPerformance = false;
            Battle.AddObserver(Object.Add<PerformanceHunter>());
        }
        DebugButton.Object.Active = DebugOptions.ShowDebugOptions && IsFirstLesson;
        SetupTool(DebugButton, "Quick setup", () => DebugBattleSkip.StartQuickSetup(DebugButton.Object, Battle.Battle, Battle.StateMachine));
        DebugTools.Active = DebugOptions.ShowDebugOptions && !IsFirstLesson;
        if (!DebugTools.Active) return;
        AddTool("Kill wave", Battle.DebugKill);
        if (World.Service<StoredSettings>().GetInt(COPY_PASTE_BOARD_KEY, 1) == 0) return;
        AddTool("Copy board", DebugCopy);
        AddTool("Paste board", DebugPaste);
    }

    private void AddTool(string text, Action press) => SetupTool(DebugTools.Make("battle/debugButton").Need<DarkenButton>(), text, press);

    private static void SetupTool(DarkenButton button, string text, Action press)
    {
        button.Object.NeedBelow<Label>(inactiveToo: true).Text = text;
        button.Setup(_ => press());
    }

    private void DebugCopy() => World.Service<Clipboard>().Text = Battle.BoardRenderController!.GetBoardState(rtfColor: false);

    /// <summary>Replaces the gems by those of a copied board.</summary>
    private void DebugPaste()
    {
        var board = Battle.BoardRenderController!;
        if (!Battle.Moves.IsWaitingForMatch || !board.UserInteractionEnabled) return;
        if (!MatchBoard.ValidatePasteBoard())
        {
            World.Log.Warning("the clipboard doesn't hold a board of this size");
            return;
        }
        Battle.Moves.MatchBoard!.Paste(World.Service<Clipboard>().Text);
        Battle.Battle.POWDebugCheat("Paste");
        board.RenderBoard.RefreshAllGems(force: true);
    }

    /// <summary>Writes the board to the log, so that it can be pasted into another battle.</summary>
    private void DebugDumpBoardState()
    {
        if (DebugOptions.ShowDebugOptions && World.Service<StoredSettings>().GetInt(DebugHudCategory.DUMP_BOARD_KEY, 1) != 0)
            World.Log.Info(Battle.BoardRenderController!.GetBoardState(rtfColor: false));
    }
}
