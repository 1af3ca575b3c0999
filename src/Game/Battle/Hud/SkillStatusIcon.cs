using Vantorial.Engine;

namespace QV;

/// <summary>Shows the remaining turns of a skill.</summary>
public sealed class SkillStatusIcon : SkillStatus, ILateUpdate
{
    /// <summary>The number of turns from which a skill counts as permanent.</summary>
    private const int MostTurns = 99;

    private int _turns = -1;

    [Set] public Label? TurnsLabel { get; init; }

    public override AbstractSkill? Skill { get; set; }
    public override string? ExprVarId { get; set; }

    public void LateUpdate()
    {
        if (Skill is not { } skill) return;
        if (TurnsLabel.IsAlive() && skill.TurnsRemaining != _turns)
        {
            _turns = skill.TurnsRemaining;
            TurnsLabel.Visible = _turns is >= 1 and <= MostTurns;
            if (TurnsLabel.Visible) TurnsLabel.Text = Util.Format("{0}", _turns);
        }
        if (LegacyCleanup && !skill.Activated) Kill();
    }

    public void Kill() => Object.Destroy();
}
