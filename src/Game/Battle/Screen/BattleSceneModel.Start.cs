using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Battle;
using QV.Protocol.GuildWar;
using QV.Protocol.RB;
using QV.Wire;
using World = Vantorial.Engine.World;

namespace QV;

public sealed partial class BattleSceneModel
{
    /// <param name="debug">Whether to send no request. The caller provides the response then.</param>
    public static BattleSceneModel CreateMissionModel(
        string missionId, SocialBasicInfo? helper, int groupIndex, int teamIndex, List<Scroll>? scrollsList, int randomStart, bool debug)
    {
        var mission = ConfigManager.Data.Missions[missionId];
        var model = new BattleSceneModel
        {
            Helper = helper, TeamGroupIndex = groupIndex, TeamIndex = teamIndex, Scrolls = scrollsList ?? [], RandomStart = randomStart,
            Mission = mission, SituationProvider = mission,
            GameMode = mission.ParentType == MissionParentType.Region ? MissionParentType.Region : MissionParentType.DungeonQuest,
        };
        if (debug) return model;
        var request = new StartMissionRequest(missionId) { TeamIndex = teamIndex, GroupIndex = groupIndex, ScrollIds = model.ScrollIds };
        if (helper is not null) (request.Helper, request.HelperBasicInfo) = (helper.GamerId, helper);
        model.Start(request);
        return model;
    }

    /// <param name="playersToRally">The friends to invite to the boss.</param>
    public static BattleSceneModel CreateRaidBossModel(
        RaidBossObservable raidBossObservable, int groupIndex, int teamIndex, bool isPowerAttack, List<Scroll>? scrollsList,
        List<SocialBasicInfo>? playersToRally)
    {
        var (data, boss) = (ConfigManager.Data, raidBossObservable.RaidBoss);
        var config = boss.ConfigRaidBoss ?? throw new KeyNotFoundException($"the configuration has no raid boss {boss.ConfigId}");
        var model = new BattleSceneModel
        {
            TeamGroupIndex = groupIndex, TeamIndex = teamIndex, Scrolls = scrollsList ?? [], GameMode = MissionParentType.RaidBoss,
            RaidBossObservable = raidBossObservable, SituationProvider = boss, IsPowerAttack = isPowerAttack,
            PowerAttackMultiplier = isPowerAttack ? config.DerivedPowerAttackDamageMultiplier : 1,
            Mission = CreateMission(
                MissionParentType.RaidBoss, boss.Id, boss, data.Heroes[config.HeroAssetId].AffinityId, config.Display, config.EnvironmentAssetId,
                config.AffinityPercentageInitial, config.AffinityPercentageGeneral, config.MusicAssetId, config.OverrideDefaultGemFamily),
        };
        var answer = model.Start(new RBBattleStartRequest(boss.Id, isPowerAttack)
        {
            TeamIndex = teamIndex, GroupIndex = groupIndex, ScrollIds = model.ScrollIds, GamerIds = (playersToRally ?? []).ConvertAll(player => player.GamerId),
        });
        var wasNew = boss.GetState() == Profile.RaidBoss.State.New;
        WhenAnswered<RBBattleStartResponse>(answer, start =>
        {
            var called = RaidBossRally.NewlyCalled(playersToRally ?? [], raidBossObservable, start.Participants);
            raidBossObservable.RaidBossDidChange(start.RaidBoss, start.Participants, sourceId: null, called);
            if (wasNew && start.RaidBoss.FirstStrikeGamer?.GamerId == ProfileManager.Player?.BasicInfo?.GamerId)
                Analytics.Instance.RaidBossBegin(start.RaidBoss);
            Analytics.Instance.RaidBossBattleStart(start.RaidBoss, isPowerAttack);
        });
        return model;
    }

    public static BattleSceneModel CreateGuildWarModel(GuildWarMatchDetails matchDetails, GuildWarPlayerInfo enemyPlayer, int groupIndex,
        int teamIndex, List<Scroll>? scrollsList)
    {
        var activity = matchDetails.GuildWarActivity;
        var model = new BattleSceneModel
        {
            TeamGroupIndex = groupIndex, TeamIndex = teamIndex, Scrolls = scrollsList ?? [], GameMode = MissionParentType.GuildWar,
            GuildWarMatchDetails = matchDetails, GuildWarEnemyPlayer = enemyPlayer,
            BattleStartWaveIndex = enemyPlayer.GetFirstAvailableIndex(), SituationProvider = activity,
            Mission = CreateMission(
                MissionParentType.GuildWar, matchDetails.GuildWarMatchId, activity, AffinityID.Any, activity.Display, OneOf(activity.EnvironmentAssetIds),
                activity.AffinityPercentageInitial, activity.AffinityPercentageGeneral, activity.MusicAssetId, activity.OverrideDefaultGemFamily),
        };
        model.Start(
            new GuildWarBattleStartRequest(matchDetails.GuildWarMatchId, enemyPlayer.SocialBasicInfo.GamerId, teamIndex)
            { GroupIndex = groupIndex, ScrollIds = model.ScrollIds });
        return model;
    }

    /// <summary>Scrolls are not used in this mode.</summary>
    public static BattleSceneModel CreatePracticeModel(GuildWarPlayerInfo enemyPlayer, string enemyGamerId, int groupIndex, int teamIndex,
        List<Scroll>? scrollsList)
    {
        var settings = ConfigManager.Data.PracticeBattleSettings;
        var model = new BattleSceneModel
        {
            TeamGroupIndex = groupIndex, TeamIndex = teamIndex, Scrolls = scrollsList ?? [], GameMode = MissionParentType.Practice,
            PracticeBattleEnemy = enemyPlayer, SituationProvider = settings,
            Mission = CreateMission(MissionParentType.Practice, "", settings, AffinityID.Any, settings.LocalizedDisplay, OneOf(settings.EnvironmentAssetIds),
                settings.AffinityPercentageInitial, settings.AffinityPercentageGeneral, settings.MusicAssetId, gemFamily: null),
        };
        model.Start(
            new PracticeBattleStartRequest(enemyGamerId, teamIndex, enemyPlayer.Heroes.ConvertAll(hero => hero.HeroId),
                enemyPlayer.Relics.ConvertAll(relic => relic.RelicId))
            { MyGroupIndex = groupIndex });
        return model;
    }

    public ThriftServer.ResponseWithErrors<T> QueueRequestWithErrors<T>(ThriftServer.Request<T> request) where T : Record, IBattleStartMissionProvider, new()
    {
        var response = ThriftServer.Instance.QueueRequestWithErrors(request);
        StartResponse = response;
        response.ResponseFinishedEvent += ParseResponse;
        return response;
    }

    /// <summary>Parses the response. After an error there is no provider, and the screen shows the error.</summary>
    public void ParseResponse(ThriftServer.BaseResponse sender, ThriftServer.ResponseFinishedEventArgs args)
    {
        sender.ResponseFinishedEvent -= ParseResponse;
        if (!sender.Done)
        {
            World.Current.Log.Error("Setup called before response was ready");
            return;
        }
        if (sender is ThriftServer.BaseResponseWithErrors { Error: null } && args.Payload is IBattleStartMissionProvider start) Begin(start);
    }

    /// <summary>Applies the response of the server, or one that was created locally.</summary>
    public void Begin(IBattleStartMissionProvider start)
    {
        start.Setup(ConfigManager.Data);
        MissionProvider = start;
        ContinueTracker = new(start.BattleContinueType, ConfigManager.Data);
        if (ContinueTracker.CanWatchVideo() && !TutorialManager.Instance.IsTutorialState(Config_TutorialConstants.main_1_battle1))
            AdManager.Instance.PreloadUnlessVip();
    }

    private List<string> ScrollIds => Scrolls.ConvertAll(scroll => scroll.ScrollId);

    private ThriftServer.ResponseWithErrors<T> Start<T>(IRequest<T> request) where T : Record, IBattleStartMissionProvider, new() =>
        QueueRequestWithErrors(ThriftServer.Request.For(request));

    private static void WhenAnswered<T>(ThriftServer.BaseResponse response, Action<T> then) where T : Record
    {
        response.ResponseFinishedEvent += Once;

        void Once(ThriftServer.BaseResponse sender, ThriftServer.ResponseFinishedEventArgs args)
        {
            sender.ResponseFinishedEvent -= Once;
            if (args.Payload is T answer) then(answer);
        }
    }

    /// <summary>Creates the mission for modes whose battles are not in the configuration.</summary>
    private static Mission CreateMission(
        MissionParentType parentType, string parentId, ISituationProvider parent, AffinityID affinity, LocalizedString display, string environmentAssetId,
        List<double> initial, List<double> general, string musicAssetId, string? gemFamily)
    {
        var data = ConfigManager.Data;
        var mission = new Mission
        {
            MissionId = "", ParentType = parentType, ParentId = parentId, ParentSituation = parent, AffinityId = affinity, Display = display,
            EnvironmentAssetId = environmentAssetId, AffinityPercentageInitial = initial, AffinityPercentageGeneral = general,
            MusicAssetId = musicAssetId, BossMusicAssetId = musicAssetId, CurrencyId = data.Settings.GoldCurrencyId, RaidTicketId = "",
        };
        if (!string.IsNullOrEmpty(gemFamily)) mission.OverrideDefaultGemFamily = gemFamily;
        mission.Setup(data);
        return mission;
    }

    private static string OneOf(List<string> environmentAssetIds) =>
        environmentAssetIds.Count == 0 ? "" : environmentAssetIds[World.Current.Random.Next(environmentAssetIds.Count)];
}
