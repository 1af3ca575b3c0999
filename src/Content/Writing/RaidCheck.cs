using QV.Config;

namespace QV.Content;

/// <summary>Finds curves of raid bosses that can't give a value for each level or amount of damage. Unknown curves are reported by <see cref="Links"/>.</summary>
internal static class RaidCheck
{
    public static IEnumerable<string> Check(Data data)
    {
        foreach (var (id, series) in data.MultiBosses)
            if (series.RaidBossIds.Count == 0) yield return $"MultiBosses[{id}]: it needs raid bosses";
        foreach (var (id, boss) in data.RaidBosses)
        {
            if (boss.HealthCurveId == "" || boss.AttackCurveId == "" || boss.DefenseCurveId == "") yield return $"RaidBosses[{id}]: it needs curves of health, attack and defence";
            if (boss.ListAssetId == "") yield return $"RaidBosses[{id}].ListAssetId: its row in the list needs a template";
            var rewards = boss.RewardIds.SelectMany(reward => data.RaidBossRewards.GetValueOrDefault(reward) ?? []).Select(static reward => reward.RewardCurveId);
            var lengths = new[] { boss.HealthCurveId, boss.AttackCurveId, boss.DefenseCurveId }.Concat(rewards).Distinct()
                .Where(data.RaidBossCurves.ContainsKey).Select(curve => (Id: curve, data.RaidBossCurves[curve].Count)).ToList();
            if (lengths.Exists(static curve => curve.Count == 0) || lengths.DistinctBy(static curve => curve.Count).Count() > 1)
                yield return $"RaidBosses[{id}]: its curves need the same number of levels, but "
                    + string.Join(", ", lengths.Select(static curve => $"{curve.Id} has {curve.Count}"));
        }
        foreach (var (id, objective) in data.RaidBossObjectives)
        {
            if (data.RaidBossCurves.GetValueOrDefault(objective.ObjectiveCurveId ?? "") is not { } rows) continue;
            if (rows.Count < 2) yield return $"RaidBossObjectives[{id}]: {objective.ObjectiveCurveId} needs two rows or more";
            if (rows.Zip(rows.Skip(1)).Any(static pair => pair.First.LevelAsDouble >= pair.Second.LevelAsDouble))
                yield return $"RaidBossObjectives[{id}]: the levels of {objective.ObjectiveCurveId} have to rise from row to row";
        }
    }
}
