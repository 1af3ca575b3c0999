using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>The card of a hero in battle.</summary>
public sealed partial class BattleTeamHeroView : PoolableObject
{
    /// <summary>The number that matches raise; their energy flies there.</summary>
    [Set] public Label? DisplayText { get; set; }

    /// <summary>Draws breath before the strike.</summary>
    public IEnumerator PreAttackWarmUp(GamerAttackData data) => RoutineUtil.Nothing();

    /// <summary>Lets the card and an announcement over it grow for a moment.</summary>
    public IEnumerator AnnounceBounce(SceneObject announceInst) => RoutineUtil.Nothing();

    /// <summary>What a tap on the card does.</summary>
    public void CardClick() { }
}
