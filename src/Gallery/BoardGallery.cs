using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>A battle of which only the board is seen: it is played like any other, against an enemy that never falls.</summary>
public sealed class BoardGallery : Component
{
    private const int EndlessLevel = 100_000;

    private static readonly string[] Team = ["r1_earth_nomad", "r1_water_mage", "r2_fire_warden", "r2_light_zealot", "r4_dark_herald"];

    [Set] public required BattleController Battle { get; init; }
    [Set] public required BoardRenderController Board { get; init; }

    protected override void OnFirstFrame()
    {
        var data = ShippedContent.Load();
        // Nothing is downloaded for a gallery.
        data.Bundles = [];
        data.SharedExpressionContext.Random = World.Random;
        ConfigManager.Instance.Use(data);
        var mission = data.Missions.Values.First();
        var start = new StartMissionResponse("", mission.MissionId, []);
        var entry = new MissionWaveEnemy(data.Enemies.Keys.First(), EndlessLevel, initialTurn: 9, []);
        entry.Setup(data);
        var wave = new BattleWave([new(entry.Enemy!, entry, null)], data.EnemyFormations!.Keys.First(), MissionWaveType.Standard, 1, null, null, null);
        var team = Team.Select((id, i) => new BattleTeamHero(Profile.Hero.TempHero(data, id, 0, 10, 0, null), isLeader: i == 0, isHelper: false)).ToList();

        Battle.Model = new() { GameMode = MissionParentType.Region, Mission = mission, MissionProvider = start };
        Battle.Battle = new(mission, [wave], [], [], team, [], [], null, 0, start, null, 1);
        foreach (var hero in team) hero.SetBattle(Battle.Battle);
        wave.Enemies[0].SetBattle(Battle.Battle);
        Battle.BoardConfig = Battle.Battle.BoardConfig;
        Battle.BoardRenderController = Board;

        var pack = World.Service<Assets>().Get<ObjectTemplate>(data.Assets[data.Board.DefaultGemPackAsset].GetAssetPath()).Make(Object).Need<GemPack2>();
        Board.RenderBoard.GemPacks = data.GemTypes.Keys.ToDictionary(id => id, _ => pack);
        StartRoutine(Begin());
    }

    private IEnumerator Begin()
    {
        Battle.StateMachine.Send("Setup");
        Battle.AddObserver(Board);
        Battle.GameInProgress = true;
        Battle.InvokeObservers(observer => observer.SetupWithConfig(Battle.BoardConfig));
        yield return Battle.Begin();
    }
}
