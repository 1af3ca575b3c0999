namespace QV;

/// <summary>
/// The effects of a skill that one pass resolves. Passes that begin while the views still show them don't get them again.
/// </summary>
public sealed class TakenActivations(AbstractSkill skill)
{
    private int _resets = skill.ResetCount;

    public List<ConsumableBattleMechanic> All { get; } = skill.TakeBattleActivations();

    /// <summary>Adds the effects that were queued meanwhile, and removes those from before a reset of the skill.</summary>
    public List<ConsumableBattleMechanic> Update()
    {
        if (_resets != skill.ResetCount) All.Clear();
        _resets = skill.ResetCount;
        All.AddRange(skill.TakeBattleActivations());
        return All;
    }
}
