using QV.Config;

namespace QV.Server;

public partial class QuestRules
{
    /// <summary>Kinds that no part of the server reports yet.</summary>
    private static readonly QuestType[] Uncounted = [QuestType.Unknown, QuestType.RaidBossKilledCurrency, QuestType.RaidBossObjective, QuestType.RelicPowerup];

    public bool IsCounted => Enum.IsDefined(Type) && !Uncounted.Contains(Type);
}
