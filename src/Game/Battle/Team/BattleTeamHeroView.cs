using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>The card of a hero in battle.</summary>
public partial class BattleTeamHeroView : BattleSkillView
{
    /// <summary>Lets the card and an announcement over it grow for a moment.</summary>
    public IEnumerator AnnounceBounce(SceneObject announceInst) => RoutineUtil.Nothing();

    /// <summary>What a tap on the card does.</summary>
    public void CardClick() { }
}
