using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>What the battle's controller asks of the row.</summary>
public sealed partial class BattleTeamView
{
    /// <summary>Below the card of another player who attacks the same raid boss.</summary>
    [Set] public Label? ProxyHeroName { get; set; }

    /// <summary>Builds the row.</summary>
    public IEnumerator Setup(Battle battle) => RoutineUtil.Nothing();

    /// <summary>At the beginning of each turn.</summary>
    public void ResetAttackFX(BoardConfig boardConfig) { }

    /// <summary>The gem strengthens the attack of its hero.</summary>
    public void BoostAttackVFX(BoardGem gem) { }

    /// <summary>Shows a health at once.</summary>
    public void SetTeamHealth(double newHealth) { }
}
