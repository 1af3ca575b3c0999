using QV.Config;
using QV.Profile;
using QV.Protocol.Battle;
using QV.Protocol.POW;

namespace QV.Protocol;

/// <summary>The server's answer to the start of a battle, whatever the game mode.</summary>
public interface IBattleStartMissionProvider
{
    string MissionInstanceId { get; }

    /// <summary>Seconds on the clock of the battle; 0 for a battle without one.</summary>
    float MoveClock { get; }

    List<Reward> FirstVictoryRewards { get; }
    List<Reward> ParticipationRewards { get; }

    /// <summary>The events that the ledger records. Null for none.</summary>
    HashSet<EventType>? PowEvents { get; }

    BattleContinueType BattleContinueType { get; }

    /// <summary>Joins the answer with the configuration; before that it has no waves or relics to give.</summary>
    void Setup(Data data);

    List<MissionWave> GetMissionWaves();

    /// <summary>The relics that are of use in one of the situations of the defenders.</summary>
    List<Profile.Relic> GetDefenderRelics(List<string> situationIds);
}
