using QV.Config;

namespace QV;

/// <summary>Finds all skills that a skill of the configuration can create or refers to.</summary>
internal static class SkillRecords
{
    /// <summary>Returns each skill once, starting with the given one.</summary>
    /// <param name="triggerReferences">Returns the ids that the triggers refer to.</param>
    public static IEnumerable<T> Reach<T>(T record, OrderedMap<string, T> table, Func<T, IEnumerable<string?>>? triggerReferences)
        where T : class, ISkillDescriptor
    {
        var visited = new HashSet<T> { record };
        var pending = new Queue<T>([record]);
        while (pending.TryDequeue(out var skill))
        {
            yield return skill;
            foreach (var id in skill.SubSkillIds.Concat(triggerReferences?.Invoke(skill) ?? []))
                if (!string.IsNullOrEmpty(id) && visited.Add(table[id])) pending.Enqueue(table[id]);
        }
    }
}
