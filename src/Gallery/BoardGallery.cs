using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>A battle that shows only the board. The enemy can't be defeated.</summary>
public sealed class BoardGallery : Component
{
    private const int EndlessLevel = 100_000;

    /// <summary>In units.</summary>
    private const float Tile = 44;

    private static readonly string[] Team = ["r1_earth_nomad", "r1_water_mage", "r2_fire_warden", "r2_light_zealot", "r4_dark_herald"];

    private int _samples;

    [Set] public required BattleController Battle { get; init; }
    [Set] public required BoardRenderController Board { get; init; }

    /// <summary>Whether groups of gems collapse instead of being swapped.</summary>
    [Set] public CollapseMode Collapses { get; set; }

    /// <summary>Whether a held gem can be dragged through several others.</summary>
    [Set] public bool Sweeps { get; set; }

    protected override void OnCreated()
    {
        var data = ShippedContent.Load();
        // The gallery downloads nothing.
        data.Bundles = [];
        data.Board.CollapseMode = Collapses;
        data.Settings.EnableStoredGems = Collapses != CollapseMode.Classic;
        if (Collapses != CollapseMode.Classic)
            foreach (var type in data.GemTypes.Values.Where(type => type.Rank == 1)) type.RequiredMatchCount = 3;
        data.Board.AllowSweepMoves = Sweeps;
        if (Sweeps)
            foreach (var type in data.GemTypes.Values) type.Direction = MoveDirection.CardinalAndSweep;
        data.SharedExpressionContext.Random = World.Random;
        ConfigManager.Instance.Use(data);
    }

    protected override void OnFirstFrame()
    {
        var data = ConfigManager.Data;
        var mission = data.Missions.Values.First();
        var start = new StartMissionResponse("", mission.MissionId, []);
        var entry = new MissionWaveEnemy(data.Enemies.Keys.First(), EndlessLevel, initialTurn: int.MaxValue, []);
        entry.Setup(data);
        var wave =
            new BattleWave(data, [new(data, entry.Enemy!, entry, null)], data.EnemyFormations!.Keys.First(), MissionWaveType.Standard, 1, null, null, null);
        var team =
            Team.Select((id, i) => new BattleTeamHero(data, Profile.Hero.TempHero(data, id, 0, 10, 0, null), isLeader: i == 0, isHelper: false)).ToList();

        Battle.Model = new() { GameMode = MissionParentType.Region, Mission = mission, MissionProvider = start };
        Battle.Battle = new(BattleContext.Current, mission, [wave], [], [], team, [], [], null, 0, start, null, 1);
        foreach (var hero in team) hero.SetBattle(Battle.Battle);
        wave.Enemies[0].SetBattle(Battle.Battle);
        Battle.BoardConfig = Battle.Battle.BoardConfig;
        Battle.BoardRenderController = Board;
        Battle.HeroSkills = LegacySkillEffectHandler.CreateHeroSkillsHandler(Battle.Battle, Board);
        Battle.EnemySkills = LegacySkillEffectHandler.CreateEnemySkillsHandler(Battle.Battle, Board);

        var pack = World.Service<Assets>().Get<ObjectTemplate>(data.Assets[data.Board.DefaultGemPackAsset].GetAssetPath()).Make(Object).Need<GemPack2>();
        Board.RenderBoard.GemPacks = data.GemTypes.Keys.ToDictionary(id => id, _ => pack);
        Board.FxController.SetCallouts(data.Board.Callouts);
        StartRoutine(Begin());
    }

    private IEnumerator Begin()
    {
        Battle.StateMachine.Send("Setup");
        Battle.AddObserver(Board);
        Battle.GameInProgress = true;
        Battle.InvokeObservers(observer => observer.SetupWithConfig(Battle.BoardConfig));
        Board.RenderBoard.EnableAnimation = true;
        foreach (var rank in Enumerable.Range(0, 3))
            foreach (var type in Gems(rank)) PlaceSample(type, null);
        var effects = World.Service<Assets>().Get<ObjectTemplate>("templates/battle/statuses").Make(Board.Object).GetAllBelow<BoardGemFX>(inactiveToo: true);
        for (var i = 0; i < effects.Count; i++) PlaceSample(Gems(0)[i % 6], effects[i]);
        yield return Battle.Begin();
    }

    private static List<GemType> Gems(int rank) =>
        [.. ConfigManager.Data.Board.DefaultGemFamily.Where(type => type.Rank == rank && type.Affinity is >= AffinityID.Fire and <= AffinityID.Health)
            .OrderBy(type => type.Affinity)];

    /// <summary>Adds a gem above the board, with an optional status.</summary>
    private void PlaceSample(GemType type, BoardGemFX? status)
    {
        var place = new SceneObject(type.GemTypeId, Board.Object);
        place.Transform.LocalPosition = new(_samples % 6 * 50 - 125, 310 - _samples / 6 * 50, 0);
        _samples++;
        var tile = new SceneObject("tile", place);
        tile.Transform.LocalScale = new(Tile);
        Board.RenderBoard.PlaceGemForVFX(type, tile);
        if (status is null) return;
        var effect = status.Object.Copy(place).Need<BoardGemFX>();
        effect.Turns = 3;
        effect.UpdateEvent();
    }
}
