/*
 * Walks through the effects of a skill in list order, leaving out those that SkillEffectActive
 * rejects unless unfiltered is set. A foreach over the struct uses the public GetEnumerator, while
 * access through the interfaces boxes the enumerator.
 */
using System.Collections;
using QV.Config;

namespace QV;

/// <summary>The effects of a skill. Iterating over them with <c>foreach</c> allocates nothing.</summary>
/// <param name="unfiltered">Whether to include inactive effects.</param>
public readonly struct ActiveSkillEnum(AbstractSkill skill, bool unfiltered) : IEnumerable<SkillEffect>
{
    public Enumerator GetEnumerator() => new(skill, unfiltered);

    IEnumerator<SkillEffect> IEnumerable<SkillEffect>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public struct Enumerator(AbstractSkill skill, bool unfiltered) : IEnumerator<SkillEffect>
    {
        private readonly List<SkillEffect> _effects = skill.SkillDesc.SkillEffects!;
        private int _at = -1;

        public readonly SkillEffect Current => _effects[_at];
        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            // The index starts at -1, so the first call looks at entry 0. Activity is tested at
            // each step, not up front, so a change made during the loop affects the entries still
            // to come.
            while (++_at < _effects.Count)
                if (unfiltered || skill.SkillEffectActive(_effects[_at])) return true;
            return false;
        }

        public void Reset() => _at = -1;

        public readonly void Dispose() { }
    }
}
