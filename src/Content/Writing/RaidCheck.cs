using QV.Config;

namespace QV.Content;

/// <summary>
/// Finds raid bosses that would never appear, objectives without rewards, curves that can't give a value for each level or amount of damage, and what keeps
/// pages from opening. Unknown curves are reported by <see cref="Links"/>.
/// </summary>
internal static class RaidCheck
{
    /// <summary>The members without which a boss's page or battle doesn't open.</summary>
    private static readonly string[] Needed =
    [
        nameof(RaidBoss.RaidBossActivityId), nameof(RaidBoss.HeroAssetId), nameof(RaidBoss.DetailsAssetId), nameof(RaidBoss.EnemyFormationId),
        nameof(RaidBoss.EnemyFxAssetId), nameof(RaidBoss.DeathFxAssetId),
    ];

    public static IEnumerable<string> Check(Data data)
    {
        foreach (var (id, series) in data.MultiBosses)
            if (series.RaidBossIds.Count == 0) yield return $"MultiBosses[{id}]: it needs raid bosses";
        var ofSeries = data.MultiBosses.Values.SelectMany(static series => series.RaidBossIds).ToHashSet();
        foreach (var (id, boss) in data.RaidBosses)
        {
            if (boss.IsMultiBoss != ofSeries.Contains(id))
                yield return $"RaidBosses[{id}].IsMultiBoss: it must be set for the bosses of a series, and only for them";
            if (boss.RewardIds.Count < boss.ObjectiveIds.Count) yield return $"RaidBosses[{id}].RewardIds: each objective needs a list of rewards";
            if (boss.HealthCurveId == "" || boss.AttackCurveId == "" || boss.DefenseCurveId == "")
                yield return $"RaidBosses[{id}]: it needs curves of health, attack and defence";
            if (boss.ListAssetId == "") yield return $"RaidBosses[{id}].ListAssetId: its row in the list needs a template";
            foreach (var member in Needed)
                if (boss[member] is "") yield return $"RaidBosses[{id}].{member}: nobody can fight the boss without it";
            if (data.HeroAssets.ContainsKey(boss.HeroAssetId) && !data.Heroes.ContainsKey(boss.HeroAssetId))
                yield return $"RaidBosses[{id}].HeroAssetId: there is no \"{boss.HeroAssetId}\" in Heroes, where its affinity is; for another look, set SkinId";
            if (boss.DerivedAttackCurrencyId == "") yield return $"RaidBosses[{id}]: its attacks need a currency, of the boss or of its activity";
            if (boss.MaxParticipants < 1) yield return $"RaidBosses[{id}].MaxParticipants: nobody can fight the boss";
            var rewards = boss.RewardIds.SelectMany(reward => data.RaidBossRewards.GetValueOrDefault(reward) ?? []).ToList();
            var points = rewards.Find(static reward => reward.RewardType == LootItemType.Currency)?.RewardItemId;
            if (boss.IsHighScoreMode && !boss.ObjectiveIds.Zip(boss.RewardIds).Any(pair =>
                data.RaidBossObjectives.GetValueOrDefault(pair.First)?.Type == RaidBossObjectiveType.HighScore
                && data.RaidBossRewards.GetValueOrDefault(pair.Second)?.Exists(reward => reward.RewardItemId == points) == true))
                yield return $"RaidBosses[{id}]: the first currency that it pays must be one for its high score, since the score counts in it";
            var curves = new[] { boss.HealthCurveId, boss.AttackCurveId, boss.DefenseCurveId }.Concat(rewards.Select(static reward => reward.RewardCurveId));
            var lengths = curves.Distinct().Where(data.RaidBossCurves.ContainsKey).Select(curve => (Id: curve, data.RaidBossCurves[curve].Count)).ToList();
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
