using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV;

/// <summary>The part of the event catalogue whose arguments are types of a feature.</summary>
public static class GameAnalytics
{
    extension(Analytics analytics)
    {
        public void ScreenViewGuildWarMatch(GuildWarMatchDetails matchDetails, string screenName, string? details, string? reason)
        {
            analytics.AddScene(screenName, $"{details}_{reason}", updateNavigationHistory: true);
            analytics.Report(module => module.ScreenViewGuildWarMatch(matchDetails, screenName, details, reason, analytics.History));
        }

        public void GuildWarMessage(GuildWarMatchDetails matchDetails, string messageGuid) =>
            analytics.Report(module => module.GuildWarMessage(matchDetails, messageGuid));

        public void RaidBossClaim(RaidBossObservable observableRaidBoss) => analytics.Report(module => module.RaidBossClaim(observableRaidBoss));

        // --- Battles of missions. Raid bosses, guild wars and practice report events of their own.

        public void BattleMissionStart(BattleSceneModel model, Battle battle)
        {
            var helper = model.Helper;
            analytics.ReportMission(model, (module, start, team) => module.MissionStart(start, team, helper, battle, model.GameMode));
            if (!HasCustomAnalytics(model) && helper?.GuildBasicInfo?.GuildId is { } guild && guild == ProfileManager.Player.GuildInfo?.GuildId)
                analytics.GuildMissionSend(ProfileManager.Player.GuildInfo, helper.GamerId, Analytics.MissionType.BattleMission, model.Mission.MissionId);
        }

        public void BattleMissionWaveStart(BattleSceneModel model, Battle battle) =>
            analytics.ReportMission(model, (module, start, team) => module.MissionWaveStart(start, team, battle, model.GameMode));

        public void BattleMissionContinue(BattleSceneModel model, Battle battle)
        {
            // The tracker forgets the offer soon.
            var continueType = model.ContinueTracker?.Provider.AnalyticsContinueType ?? "";
            analytics.ReportMission(model, (module, start, team) => module.MissionContinue(start, team, battle, continueType, model.GameMode));
        }

        public void BattleMissionQuit(BattleSceneModel model, Battle battle) =>
            analytics.ReportMission(model, (module, start, team) => module.MissionQuit(start, team, battle, model.GameMode));

        public void BattleMissionFailure(BattleSceneModel model, Battle battle) =>
            analytics.ReportMission(model, (module, start, team) => module.MissionFailure(start, team, battle, model.GameMode));

        public void BattleMissionSuccess(BattleSceneModel model, Battle battle) =>
            analytics.ReportMission(model, (module, start, team) => module.MissionSuccess(start, team, battle, model.GameMode));

        public void BattleMissionRewards(BattleSceneModel model)
        {
            if (HasCustomAnalytics(model)) return;
            var rewards = RewardsOf(model.MissionWaves);
            analytics.ReportMission(model, (module, start, team) => module.MissionRewards(start, team, rewards));
        }

        // --- Battles of guild wars

        public void GuildWarBattleStart(BattleSceneModel model) =>
            analytics.Report(module => module.GuildWarBattleStart(
                model.BattleStartWaveIndex, model.TeamGroupIndex, model.TeamIndex, EnemyOf(model), model.MissionProvider!,
                model.GuildWarMatchDetails!, model.Scrolls));

        public void GuildWarBattleWaveClear(BattleSceneModel model, Battle battle)
        {
            var clearIndex = battle.CurrentWaveIdx;
            analytics.Report(module => module.GuildWarBattleWaveClear(
                model.BattleStartWaveIndex, clearIndex, EnemyOf(model), model.MissionProvider!, model.GuildWarMatchDetails!, battle));
        }

        public void GuildWarBattleFailure(bool isQuit, BattleSceneModel model, Battle battle)
        {
            var failIndex = battle.CurrentWaveIdx;
            analytics.Report(module => module.GuildWarBattleFailure(
                isQuit, model.BattleStartWaveIndex, failIndex, EnemyOf(model), model.MissionProvider!, model.GuildWarMatchDetails!, battle));
        }

        public void GuildWarBattleSuccess(BattleSceneModel model, Battle battle) =>
            analytics.Report(module => module.GuildWarBattleSuccess(EnemyOf(model), model.MissionProvider!, model.GuildWarMatchDetails!, battle));

        public void GuildWarBattleReward(BattleSceneModel model, List<Reward> rewards) =>
            analytics.Report(module => module.GuildWarBattleReward(EnemyOf(model), rewards, model.MissionProvider!, model.GuildWarMatchDetails!));

        private void Report(Action<GameAnalyticsModule> action) =>
            analytics.HandleAction(module => { if (module is GameAnalyticsModule reporting) action(reporting); });

        private void ReportMission(BattleSceneModel model, Action<GameAnalyticsModule, StartMissionResponse, Team> action)
        {
            // Battles of the gallery have neither a server nor a player.
            if (HasCustomAnalytics(model) || model.MissionProvider is not StartMissionResponse start || TeamOf(model) is not { } team) return;
            analytics.Report(module => action(module, start, team));
        }
    }

    private static bool HasCustomAnalytics(BattleSceneModel model)
    {
        if (model.GameMode is MissionParentType.RaidBoss or MissionParentType.GuildWar or MissionParentType.Practice) return true;
        if (model.GameMode is not (MissionParentType.Region or MissionParentType.DungeonQuest))
            Vantorial.Engine.World.Current.Log.Error($"Missing BattleMission Analytics for game-mode {model.GameMode}");
        return false;
    }

    private static Team? TeamOf(BattleSceneModel model) =>
        ProfileManager.Player?.TeamGroups?.ElementAtOrDefault(model.TeamGroupIndex)?.Teams.ElementAtOrDefault(model.TeamIndex);

    private static string EnemyOf(BattleSceneModel model) => model.GuildWarEnemyPlayer!.SocialBasicInfo.GamerId;

    /// <summary>Returns catalysts and heroes enemy by enemy, then the sums of the currencies.</summary>
    private static List<Analytics.RewardEntry> RewardsOf(IEnumerable<MissionWave> waves)
    {
        var (entries, currencies) = (new List<Analytics.RewardEntry>(), new OrderedMap<string, long>());
        foreach (var enemy in waves.SelectMany(wave => wave.Enemies))
        {
            foreach (var (id, amount) in enemy.GetAllDropCurrencies()) currencies[id] = currencies.GetValueOrDefault(id) + amount;
            foreach (var (id, amount) in enemy.GetAllDropCatalysts()) entries.Add(new("catalyst", id, amount));
            if (enemy.GetDropHero() is { } hero) entries.Add(new("hero", hero.ConfigHeroId, hero.Level));
        }
        entries.AddRange(currencies.Select(total => new Analytics.RewardEntry("currency", total.Key, total.Value)));
        return entries;
    }
}
