using System.Collections;
using QV.Profile;
using QV.Protocol.Debug;
using QV.Protocol.GuildWar;
using QV.Wire;
using Record = QV.Wire.Record;

namespace QV;

/// <summary>
/// Creates battles of all modes for developers, with any team and against any opponent. They are real battles with real
/// results. Other servers than those for developers refuse them, and no battle is created.
/// </summary>
public static class DebugBattles
{
    /// <summary>More than any battle costs.</summary>
    private const int Energy = 30;

    private static Config.Data Data => ConfigManager.Data;

    private static string War => Data.GuildWarActivities.Values.First().GuildWarActivityId;

    /// <summary>Puts heroes into the player's first team, and grants the energy for a battle.</summary>
    /// <param name="heroes">As in <see cref="DebugTeamRequests.Create"/>.</param>
    /// <param name="relics">The same.</param>
    public static IEnumerator GiveTeam(string name, IReadOnlyList<string> heroes, IReadOnlyList<string> relics)
    {
        yield return Ask(DebugTeamRequests.Create(name, heroes, relics));
        yield return GiveEnergy(Data.Settings.StaminaCurrencyId);
    }

    /// <summary>Creates the model for a battle against the first opponent of a mode.</summary>
    public static IEnumerator Create(Config.MissionParentType mode, Action<BattleSceneModel> created)
    {
        if (mode == Config.MissionParentType.RaidBoss) return CreateRaidBoss(Data.RaidBosses.Keys.First(), created);
        return BeginMatch(match =>
            created(mode == Config.MissionParentType.GuildWar ? CreateGuildWar(match, opponent: 0) : CreatePractice(match.TheirPlayers[0])));
    }

    /// <summary>Spawns the boss, unless the player has one that still stands. Of a series, the first one that stands is fought.</summary>
    public static IEnumerator CreateRaidBoss(string raidBossId, Action<BattleSceneModel> created)
    {
        yield return GiveEnergy(Data.RaidBosses[raidBossId].DerivedAttackCurrencyId);
        if (Find() is null) yield return Ask(new SpawnRaidBossRequest(raidBossId, 1));
        if (Find() is { } boss)
            created(BattleSceneModel.CreateRaidBossModel(
                new(boss.Latest), groupIndex: 0, teamIndex: 0, isPowerAttack: false, scrollsList: [], playersToRally: []));

        RaidBoss? Find() => ProfileManager.Player.RaidBosses?.Find(boss => boss.ConfigId == raidBossId && boss.IsOngoing);
    }

    /// <summary>Begins a guild war in which nobody was defeated yet. Its defenders are opponents for practice battles too.</summary>
    public static IEnumerator BeginMatch(Action<GuildWarMatchDetails> begun)
    {
        var reset = Ask(new GuildWarResetMatchRequest(War));
        yield return reset;
        if (reset.Payload is null) yield break;
        var details = new GuildWarMatchDetails(ProfileManager.Player.GuildWars![War].CurrentMatch!.MatchId, Data.GuildWarActivities[War]);
        var match = Ask(new GuildWarMatchDetailsRequest(details.GuildWarMatchId));
        yield return match;
        if (match.Payload is not { } answer) yield break;
        details.SetWithResponse(answer);
        begun(details);
    }

    public static BattleSceneModel CreateGuildWar(GuildWarMatchDetails match, int opponent) =>
        BattleSceneModel.CreateGuildWarModel(match, match.TheirPlayers[opponent], groupIndex: 0, teamIndex: 0, scrollsList: []);

    public static BattleSceneModel CreatePractice(GuildWarPlayerInfo opponent) =>
        BattleSceneModel.CreatePracticeModel(opponent, opponent.SocialBasicInfo.GamerId, groupIndex: 0, teamIndex: 0, scrollsList: []);

    private static ThriftServer.Response<GiveCurrencyResponse> GiveEnergy(string currencyId) => Ask(new GiveCurrencyRequest(currencyId, Energy));

    private static ThriftServer.Response<T> Ask<T>(IRequest<T> request) where T : Record, new() => ThriftServer.Instance.Send(request);
}
