using System.Reflection;
using Vantorial.Engine;

namespace QV;

/// <summary>The states of the turn machine that code refers to. The others are only in <c>content/machines/battle/turns.xml</c>.</summary>
public static class BattlePhase
{
    /// <summary>The battle has not started.</summary>
    public const string Idle = nameof(Idle);

    public const string TurnBegin = nameof(TurnBegin);
    public const string PlayerReady = nameof(PlayerReady);

    /// <summary>The player can make the first move of the turn.</summary>
    public const string GamerWaitForFirstMatch = nameof(GamerWaitForFirstMatch);

    /// <summary>The first match is made, and further moves count until the time is over.</summary>
    public const string GamerWaitForTimeout = nameof(GamerWaitForTimeout);

    /// <summary>A match is being resolved.</summary>
    public const string GamerMatch = nameof(GamerMatch);

    public const string MoveEnd = nameof(MoveEnd);
    public const string HeroAttack = nameof(HeroAttack);
    public const string TurnEnd = nameof(TurnEnd);

    /// <summary>The wave is cleared.</summary>
    public const string CollectDrops = nameof(CollectDrops);

    /// <summary>The team is defeated, and the player may continue.</summary>
    public const string LoseWait = nameof(LoseWait);

    public const string End = nameof(End);

    /// <summary>Returns the phases that the graph lacks. It can't run a battle then.</summary>
    public static IEnumerable<string> MissingIn(MachineGraph graph) =>
        from phase in typeof(BattlePhase).GetFields(BindingFlags.Public | BindingFlags.Static)
        where graph.Find(phase.Name) is null
        select phase.Name;
}
