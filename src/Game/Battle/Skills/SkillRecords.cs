using QV.Config;

namespace QV;

/// <summary>Finds all skills that a skill of the configuration can create or refers to.</summary>
internal static class SkillRecords
{
    /// <summary>Returns each skill once, starting with the given one.</summary>
    /// <param name="asked">Returns the ids that the triggers refer to.</param>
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
