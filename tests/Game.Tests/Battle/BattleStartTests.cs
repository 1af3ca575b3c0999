using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Battle;
using QV.Protocol.GuildWar;
using QV.Protocol.RB;
using Relic = QV.Profile.Relic;

namespace QV.Tests;

public class BattleStartTests
{
    private readonly TestBattle _test = new();

    public BattleStartTests()
    {
        _test.AddGameHeroes(3, "r2_fire_warden");
        _test.AddWave("teapot_frog");
    }

    private QV.Wire.Record Asked => ThriftServer.Instance.RequestQueue[^1].Request.Payload;

    [Fact]
    public void Heroes_of_other_players_stand_in_ordinary_waves()
    {
        var data = _test.Battle.Data;
        var like = data.Enemies.Values.First();
        var hero = QV.Content.Members.Complete(new PvPEnemy
        {
            EnemyInstanceId = 7, HeroAssetId = "r1_dark_moth", EnemyFxAssetId = like.EnemyFxAssetId, DeathFxAssetId = like.DeathFxAssetId,
            Attack = 400, HealthAsDouble = 5000, SkillIds = ["defend_dark"],
        });
        IBattleStartMissionProvider answer = new PracticeBattleStartResponse([new(4, "one", [hero])],
            [Relic.TempRelic(data, "safety_curtain", 0, 9), Relic.TempRelic(data, "thunder_sheet", 0, 9)]);
        answer.Setup(data);
        var wave = Assert.Single(answer.GetMissionWaves());
        var entry = Assert.Single(wave.Enemies);
        Assert.Equal((4, MissionWaveType.Standard, "one"), (wave.WaveNumber, wave.WaveType, wave.EnemyFormationId));
        Assert.Equal(("7", 7, 400, 5000, 5000), (entry.Enemy!.EnemyId, entry.EnemyInstanceId, entry.Attack, entry.Health, entry.MaxHealth));

        var enemy = new BattleEnemy(data, entry.Enemy, entry, answer.GetDefenderRelics(data.PracticeBattleSettings.GetDefenderSituationIds()));
        Assert.Equal(["defend_dark", "safety_curtain"], enemy.Skills.Select(skill => skill.SkillId));
        // The intel lists only the relic's skill: the hero's own skills are on its card.
        Assert.Equal(["safety_curtain"], enemy.IntelUiSkills.Select(skill => skill.EnemySkillId));
    }

    [Fact]
    public void A_raid_boss_keeps_the_wounds_of_earlier_attacks()
    {
        var data = _test.Battle.Data;
        var like = data.Enemies["paper_dragon"];
        data.RaidBossCurves["curve"] = [new("curve", 0, 0), new("curve", 1, 2.5)];
        data.RaidBosses["boss"] = QV.Content.Members.Complete(new Config.RaidBoss
        {
            RaidBossId = "boss", HeroAssetId = "paper_dragon", EnemyFxAssetId = like.EnemyFxAssetId, DeathFxAssetId = like.DeathFxAssetId,
            EnemyFormationId = "one",
            Attack = 100, AttackGrowth = 3, HealthAsDouble = 1000, HealthGrowth = 11, AttackCurveId = "curve", DefenseCurveId = "curve",
            HealthCurveId = "curve", BattleTimerSeconds = 90,
        });
        var boss = QV.Content.Members.Complete(new Profile.RaidBoss { Id = "b1", ConfigId = "boss", Level = 1, CurrentHealthAsDouble = 400 });
        IBattleStartMissionProvider answer = new RBBattleStartResponse("battle", boss);
        answer.Setup(data);
        var entry = Assert.Single(Assert.Single(answer.GetMissionWaves()).Enemies);
        // Stat growth is truncated to whole numbers.
        Assert.Equal((107, 400, 1027, -1, true), (entry.Attack, entry.Health, entry.MaxHealth, entry.EnemyInstanceId, entry.SkipIntro));
        Assert.Equal((90, BattleContinueType.None), (answer.MoveClock, answer.BattleContinueType));
    }

    [Fact]
    public void Each_mode_has_its_own_start_request()
    {
        var data = _test.Battle.Data;
        List<Scroll> scrolls = [data.Scrolls["scroll_fire"]];
        var friend = QV.Content.Members.Complete(new SocialBasicInfo { GamerId = "friend", LeaderConfigHeroId = "r1_fire_seer" });

        var model = BattleSceneModel.CreateMissionModel(_test.Mission.MissionId, friend, 0, 2, scrolls, 5, debug: false);
        var mission = Assert.IsType<StartMissionRequest>(Asked);
        Assert.Equal((_test.Mission.MissionId, "friend", 2, 0, "scroll_fire"),
            (mission.MissionId, mission.Helper, mission.TeamIndex, mission.GroupIndex, Assert.Single(mission.ScrollIds!)));
        Assert.Equal((MissionParentType.Region, false, "request_error"), (model.GameMode, model.ResponseReady, model.AnalyticsDetails));

        var settings = data.PracticeBattleSettings;
        (settings.EnvironmentAssetIds, settings.MusicAssetId) = ([data.EnvironmentAssets.Keys.First()], data.MusicAssets.Keys.First());
        var rival = QV.Content.Members.Complete(new GuildWarPlayerInfo { Heroes = [Profile.Hero.TempHero(data, "r1_dark_moth", 0, 0, 0, null)] });
        BattleSceneModel.CreatePracticeModel(rival, "rival", 0, 1, scrolls);
        var practice = Assert.IsType<PracticeBattleStartRequest>(Asked);
        Assert.Equal(("rival", 1, rival.Heroes[0].HeroId), (practice.EnemyGamerId, practice.MyTeamIndex, Assert.Single(practice.HeroIds)));
    }

    [Fact]
    public void A_refused_start_leaves_no_battle()
    {
        _ = _test.Battle;
        var model = BattleSceneModel.CreateMissionModel(_test.Mission.MissionId, null, 0, 0, null, 0, debug: false);
        model.StartResponse!.MakeError(new());
        model.StartResponse.Finish();
        Assert.Equal((true, null, null), (model.ResponseReady, model.MissionProvider, model.ContinueTracker));
    }

    [Fact]
    public void A_helper_comes_last_with_the_leader_skill()
    {
        var friend = QV.Content.Members.Complete(new SocialBasicInfo { GamerId = "friend", LeaderConfigHeroId = "r1_fire_seer", LeaderLevel = 4 });
        _ = _test.Battle;
        _test.Model.Helper = friend;
        var battle = Battle.CreateBattle(_test.Mission, _test.Model);
        var helper = battle.TeamHeroes[^1];
        Assert.Equal((2, true, false, 4), (battle.TeamHeroes.Count, battle.IsHelper(helper), battle.IsLeader(helper), helper.ProfileHero!.Level));
        Assert.Contains(helper.Skills, skill => skill.Leadership);
        battle.CleanUp();
    }
}
