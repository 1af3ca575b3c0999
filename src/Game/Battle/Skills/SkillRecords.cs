using QV.Config;

namespace QV;

/// <summary>Walks from a skill of the configuration to all that it can make or asks about.</summary>
internal static class SkillRecords
{
    /// <summary>Each once, the skill itself first.</summary>
    /// <param name="asked">The ids that its triggers name.</param>
    public static IEnumerable<T> Reach<T>(T record, OrderedMap<string, T> table, Func<T, IEnumerable<string?>>? asked) where T : class, ISkillDescriptor
    {
        var seen = new HashSet<T> { record };
        var left = new Queue<T>([record]);
        while (left.TryDequeue(out var skill))
        {
            yield return skill;
            foreach (var id in skill.SubSkillIds.Concat(asked?.Invoke(skill) ?? []))
                if (!string.IsNullOrEmpty(id) && seen.Add(table[id])) left.Enqueue(table[id]);
        }
    }
}
