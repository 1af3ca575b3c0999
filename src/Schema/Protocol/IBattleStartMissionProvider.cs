using QV.Config;
using QV.Profile;
using QV.Protocol.Battle;
using QV.Protocol.POW;

namespace QV.Protocol;

/// <summary>The server's response to the start of a battle in any game mode.</summary>
public interface IBattleStartMissionProvider
{
    string MissionInstanceId { get; }

    /// <summary>The time limit of the battle in seconds; 0 for none.</summary>
    float MoveClock { get; }

    List<Reward> FirstVictoryRewards { get; }
    List<Reward> ParticipationRewards { get; }

    /// <summary>The events to record in the battle's log, or null for none.</summary>
    HashSet<EventType>? PowEvents { get; }

    BattleContinueType BattleContinueType { get; }

    /// <summary>Links the response with the configuration. Must be called before waves and relics are read.</summary>
    void Setup(Data data);

    List<MissionWave> GetMissionWaves();

    /// <summary>Returns the relics that are active in one of the defender's situations.</summary>
    List<Profile.Relic> GetDefenderRelics(List<string> situationIds);
}
