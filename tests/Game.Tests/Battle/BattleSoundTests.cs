/*
 * Plays battles and result screens through their scenes and checks which sounds start along the
 * way. The constructor subscribes to the mixer and collects clip names in _played; xUnit builds a
 * new instance for each test, so the list starts out empty. A test first changes Data or the
 * model, then opens a scene, lets time pass through Driver or a wait helper, and finally looks
 * into _played or asks AudioManager for the current music. Two tests clear _played once the battle
 * waits for a move, so that sounds of the opening don't count.
 */
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>What players hear during a battle and after it.</summary>
public sealed class BattleSoundTests : BattleScreenTest
{
    /// <summary>The rows of a board on which the second move of the test matches nothing. The dark gems belong to the first hero.</summary>
    private const string Rows = "FEWLDHF WLDHFEW DHFEWLD FEWLDHF WLDDFDW";

    /// <summary>
    /// Names in the order in which the clips started, with repeats kept.
    /// </summary>
    private readonly List<string> _played = [];

    /// <summary>
    /// Keeps what follows the last slash, so "a/b/boss" is stored as "boss". Without a slash
    /// LastIndexOf gives -1, the range starts at 0 and the whole path is kept.
    /// </summary>
    public BattleSoundTests() => World.Service<Mixer>().Started += clip => _played.Add(clip.Path[(clip.Path.LastIndexOf('/') + 1)..]);

    [Fact]
    public void The_board_and_the_attack_are_heard()
    {
        // The first move swaps column 4 of the two lowest rows, as y counts from the bottom. The F
        // of WLDDFDW trades places with the D above it, which gives WLDDDDW.
        StartWith(Rows);
        var board = Battle.BoardRenderController!;
        // Enough health for the wave to outlast the attack, so the battle comes back to waiting
        // for a move.
        foreach (var enemy in Battle.Battle.CurrentWave!.Enemies) enemy.CurrentHealthPoints = 1e9;
        _played.Clear();
        // Four in a row make a power gem. The second move matches nothing.
        Assert.True(board.MakeMove(new(4, 0), new(4, 1)));
        // No time passes between the move and this check, so the sound has to start within
        // MakeMove.
        Assert.Contains("MatchTile", _played);
        Assert.True(board.MakeMove(new(0, 4), new(1, 4)));
        Driver.Pass(0.5);
        Assert.Contains("MatchTileIllegal", _played);
        WaitFor("GamerWaitForFirstMatch");
        string[] expected = ["match_1", "combo", "EnergyTransfer", "SpecialDropTile", "DropTile", "GamerHeroAttack", "EnemyHeroAttacked"];
        // Except leaves the expected names that were not heard, so a failure lists what is
        // missing. Sequence and repeats don't matter.
        Assert.Equal([], expected.Except(_played));
        Assert.Contains(_played, static sound => sound.StartsWith("hit_", StringComparison.Ordinal));
    }

    [Fact]
    public void Skills_of_enemies_are_heard()
    {
        string[] enemies = ["stove_boxer", "umbrella_bat", "candle_ghost", "music_box_dancer", "teapot_frog"];
        var model = BattleSceneModel.CreateMissionModel(Data.Missions.Keys.First(), helper: null, groupIndex: 0, teamIndex: 0, scrollsList: null,
            randomStart: 0, debug: true);
        // Replaces the waves with a single one that holds all five enemies, with instance ids 1 to
        // 5.
        model.Begin(new StartMissionResponse("battle", model.Mission.MissionId, [new(1, MissionWaveType.Standard, "five",
            [.. enemies.Select(static (id, index) => new MissionWaveEnemy(id, 0, 1, []) { EnemyInstanceId = index + 1 })])]));
        Open(model);
        WaitFor("GamerWaitForFirstMatch");
        // At a tenth of their maximum the enemies have room to be healed, yet 1e8 is still plenty
        // to survive the turn.
        foreach (var enemy in Battle.Battle.CurrentWave!.Enemies) (enemy.MaxHealthPoints, enemy.CurrentHealthPoints) = (1e9, 1e8);
        Battle.Battle.BonusTeamHealthPoints = Battle.Battle.CurrentTeamHealthPoints = 1e9;
        _played.Clear();
        PlayTurn();
        WaitFor("GamerWaitForFirstMatch");
        string[] expected = ["anger", "poison", "freeze", "dizzy", "heal"];
        Assert.Equal([], expected.Except(_played));
    }

    [Fact]
    public void A_victory_is_heard_once_for_everything_that_was_earned()
    {
        // Puts the third star out of reach, which is why star_3 is missing from the names expected
        // at the end.
        Data.Missions.Values.First(static mission => mission.TwoStarMoveAmount > 0).ThreeStarMoveAmount = 0;
        var results = MissionSuccessSceneModel.Preview(new(1));
        SceneManager.Instance.PushScene(results);
        Driver.Until(() => SceneManager.Instance.SceneController is MissionSuccessSceneController, "the results");
        string[] atOnce = ["level_up", "reward", "star_1", "star_2", "star_3"];
        // Nothing may sound yet when the results have only just become the current scene.
        Assert.Equal([], atOnce.Intersect(_played));
        Driver.Until(() => SceneManager.Instance.SceneController is MissionSuccessSceneController { AnimationComplete: true }, "the end of the reveal");
        Assert.Equal(["level_up", "reward", "star_1", "star_2"], _played.Intersect(atOnce).Order());
    }

    [Fact]
    public void Stars_that_appear_at_once_after_a_tap_play_a_single_sound()
    {
        // Any number of moves now earns the third star.
        Data.Missions.Values.First(static mission => mission.TwoStarMoveAmount > 0).ThreeStarMoveAmount = int.MaxValue;
        SceneManager.Instance.PushScene(MissionSuccessSceneModel.Preview(new(1)));
        Driver.Until(() => _played.Contains("level_up"), "the title");
        // The tap has to come after the title but before the first star, or star_1 would be heard
        // by itself.
        Driver.TapBeside();
        Driver.Until(() => SceneManager.Instance.SceneController is MissionSuccessSceneController { AnimationComplete: true }, "the end of the reveal");
        // Single fails on no match as well as on two, so star_1 and star_2 must stay silent.
        Assert.Equal("star_3", Assert.Single(_played, static sound => sound.StartsWith("star_", StringComparison.Ordinal)));
    }

    [Fact]
    public void Shots_in_quick_succession_each_play_their_sound()
    {
        Open(new MainMenuSceneModel());
        for (var shot = 0; shot < 4; shot++)
        {
            SceneManager.Instance.SceneController!.SceneObject.Make("effects/shots/fire");
            Driver.Pass(0.15);
        }
        // The list isn't cleared here, so the count covers everything since the test began.
        Assert.Equal(4, _played.Count(static sound => sound == "GamerHeroAttack"));
    }

    [Theory]
    [InlineData(MissionParentType.GuildWar)]
    [InlineData(MissionParentType.Practice)]
    public void Lost_battles_against_players_end_with_music(MissionParentType mode)
    {
        Begin(mode);
        WaitFor("GamerWaitForFirstMatch");
        LoseBattle();
        Driver.Until(() => _played.Contains("defeat"), "the defeat");
    }

    [Fact]
    public void A_defeat_has_its_music_until_the_battle_goes_on()
    {
        StartWith("");
        // Read before the defeat replaces it, to compare with after the revival.
        var music = AudioManager.Instance.CurrentMusicAssetId;
        LoseBattle();
        Driver.Until(() => _played.Contains("defeat"), "the defeat");
        Driver.Until(() => _played.Contains("defeat_loop"), "the music after it");
        Press("REVIVE");
        WaitFor("GamerWaitForFirstMatch");
        Assert.Equal(music, AudioManager.Instance.CurrentMusicAssetId);
    }

    [Fact]
    public void A_region_has_music_of_its_own_until_the_boss_appears()
    {
        var model = BattleSceneModel.CreateMissionModel("tide_pool_1", helper: null, groupIndex: 0, teamIndex: 0, scrollsList: null, randomStart: 0,
            debug: true);
        // The number also becomes the enemy's instance id, so the two waves don't share one.
        MissionWave Wave(int number, MissionWaveType type) => new(number, type, "one", [new("soap_jelly", 0, 1, []) { EnemyInstanceId = number }]);
        model.Begin(new StartMissionResponse("battle", model.Mission.MissionId, [Wave(1, MissionWaveType.Standard), Wave(2, MissionWaveType.Boss)]));
        Open(model);
        WaitFor("GamerWaitForFirstMatch");
        WeakenEnemies();
        while (Battle.Battle.CurrentWaveIdx == 0) PlayTurn();
        Driver.Until(() => _played.Contains("boss"), "the music of the boss");
        // Intersect keeps the names that are music tracks, in the order first heard, and SkipWhile
        // drops those before the region's. From menu, tide_pool, hit_1, boss remain tide_pool,
        // boss.
        Assert.Equal(["tide_pool", "boss"], _played.Intersect(Data.MusicAssets.Keys).SkipWhile(static track => track != "tide_pool"));
    }

    /// <summary>The content can be newer than the game.</summary>
    [Fact]
    public void The_music_continues_if_the_game_lacks_that_of_the_battle()
    {
        const string New = "new";
        // The track is known to the data, but there is no sound to load at its path.
        Data.MusicAssets[New] = new() { MusicAssetId = New, AssetPath = $"sounds/music/{New}" };
        Data.Missions[Data.TutorialOverrides.Battle1Mission].MusicAssetId = New;
        Begin(MissionParentType.Region);
        WaitFor("GamerWaitForFirstMatch");
        Assert.Equal("menu", AudioManager.Instance.CurrentMusicAssetId);
    }

    /// <param name="rows">The rows of the board from the top. Empty for a random one.</param>
    private void StartWith(string rows)
    {
        var mission = Data.Missions[Data.RegionMissionIdsLookup[Data.WorldRegionIdsLookup[Data.Settings.CampaignWorldId].RegionIds[0]].MissionIds[0]];
        // The first letter of the affinity of the hero in the first slot, the same letter that
        // gems use in Rows.
        var own = Data.Heroes[Me.TeamGroups![0].Teams[0].GetEquippedHeroes(Me.Heroes!)[0]!.HeroId].AffinityId.ToString()[0];
        Data.Board.MatchComboMin = 1;
        // Swaps D with the hero's own letter, so the pattern of matches stays the same whatever
        // the hero. With F as own letter, FEWLDHF becomes "D0 E0 W0 L0 F0 H0 D0 ". Spaces between
        // rows are dropped.
        Data.Board.OverrideStartingGemIds = string.Concat(rows.Select(gem => gem == ' ' ? "" : $"{(gem == 'D' ? own : gem == own ? 'D' : gem)}0 "));
        Open(BattleSceneModel.CreateMissionModel(mission.MissionId, helper: null, groupIndex: 0, teamIndex: 0, scrollsList: null,
            randomStart: 0, debug: false));
        WaitFor("GamerWaitForFirstMatch");
    }
}
