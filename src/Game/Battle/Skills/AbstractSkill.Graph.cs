using QV.Config;

namespace QV;

public abstract partial class AbstractSkill
{
    /// <summary>Visits an effect and the skill that has it.</summary>
    public delegate void SkillGraphDelegate(AbstractSkill skill, SkillEffect effect);

    /// <summary>Whether a NewSkill effect has created it. Such skills have no parent, and end with their first activation.</summary>
    public bool IsInstance { get; protected set; }

    /// <summary>The skill that has created it, or null.</summary>
    public AbstractSkill? Parent { get; protected set; }

    public List<AbstractSkill> Children { get; } = [];
    public bool IsSubSkill => Parent is not null;

    public List<AbstractSkill> GetChildren() => Children;

    public AbstractSkill GetRoot()
    {
        var root = this;
        while (root.Parent is not null) root = root.Parent;
        return root;
    }

    /// <summary>Adds the skill and its activated descendants, each once.</summary>
    public void AddActive(List<AbstractSkill> list)
    {
        if (NeedsKill || !Activated || list.Contains(this)) return;
        list.Add(this);
        foreach (var child in Children) child.AddActive(list);
    }

    /// <summary>Adds the skill and its descendants, each once.</summary>
    public void AddAll(List<AbstractSkill> list)
    {
        if (NeedsKill || list.Contains(this)) return;
        list.Add(this);
        foreach (var child in Children) child.AddAll(list);
    }

    /// <summary>Visits the effects of its definition and of all skills that it could create. Circular references are followed once.</summary>
    public void TraverseSkillGraph(SkillGraphDelegate visitor) => TraverseSkillGraph(visitor, [SkillId]);

    private void TraverseSkillGraph(SkillGraphDelegate visitor, HashSet<string> path)
    {
        foreach (var effect in UnfilteredBattleSkillEffects)
        {
            if (effect.Type is not (SkillEffectType.NewSkill or SkillEffectType.SubSkill))
            {
                visitor(this, effect);
                continue;
            }
            foreach (var id in effect.Skillids ?? [])
            {
                if (!path.Add(id)) continue;
                CreateProbe(id, power: 0, life: 0).TraverseSkillGraph(visitor, path);
                path.Remove(id);
            }
        }
    }

    /// <summary>Whether the skill or one of its ancestors is an instance.</summary>
    protected bool BelongsToInstance
    {
        get
        {
            for (var skill = this; skill is not null; skill = skill.Parent)
                if (skill.IsInstance) return true;
            return false;
        }
    }
}
