using QV.Config;

namespace QV.Content;

/// <summary>Checks the effects of skills against their constraints: targets, fields, and replaced types.</summary>
internal static class EffectCheck
{
    /// <summary>The fields that all effects can have: targets, display, and numbers for descriptions.</summary>
    private static readonly SEFieldType[] Common =
    [
        SEFieldType.Type, SEFieldType.Source, SEFieldType.Affinity, SEFieldType.Hero, SEFieldType.Event, SEFieldType.FlyoffId, SEFieldType.Amount,
        SEFieldType.Multiply, SEFieldType.VsTrigger, SEFieldType.FilterByTrigger, SEFieldType.IgnoreKO,
    ];

    /// <summary>Fields that effects use although their constraints don't list them.</summary>
    private static readonly (SkillEffectType Type, SEFieldType Field)[] Additional =
    [
        (SkillEffectType.DischargeHero, SEFieldType.Count), (SkillEffectType.KnockoutHero, SEFieldType.Count),
        (SkillEffectType.SpawnEnemy, SEFieldType.Formation),
    ];

    /// <summary>Old types that are still allowed, since they affect all targets and their replacements only one.</summary>
    private static readonly SkillEffectType[] Irreplaceable =
        [SkillEffectType.TurnIncreaseMultiple, SkillEffectType.ModifyHeroesRecoveryPercent, SkillEffectType.ModifyTeamRecoveryPercent];

    public static IEnumerable<string> Check(Data data) =>
        from entry in Members.Walk(data)
        where entry.Record is SkillEffect
        let isOfEnemies = entry.Place.Contains(nameof(data.EnemySkills), StringComparison.Ordinal)
        from problem in Problems((SkillEffect)entry.Record, isOfEnemies ? SkillActor.Enemy : SkillActor.Hero)
        select $"{entry.Place}: {problem}";

    private static IEnumerable<string> Problems(SkillEffect effect, SkillActor source)
    {
        var type = effect.Type;
        if (ConfigConstants.SkillEffectType_Deprecated.TryGetValue(type, out var successor) && !Irreplaceable.Contains(type))
            yield return $"{type} is out of use, write {successor.Replace("{0.params}", "…")}";

        var plain = new SkillEffect(type);
        var given = effect.Shape.Fields.Where(field => !Equals(effect[field.Member], plain[field.Member]))
            .ToDictionary(field => (SEFieldType)field.Id, field => field.Wire);
        foreach (var name in given.Values.Intersect(ConfigConstants.SkillParameter_Deprecated)) yield return $"{name} is out of use";

        if (!ConfigConstants.SkillEffect_Constraints.TryGetValue(type, out var all) || all.Count == 0) yield break;
        var constraints = all.Where(constraint => constraint.Source == SkillActor.Any || constraint.Source == source).ToList();
        if (constraints.Count == 0) yield return $"{type} is not for {source} skills";
        var fields = constraints.SelectMany(constraint => constraint.Fields!).ToList();
        // Some types declare no fields.
        if (fields.Count == 0) yield break;
        foreach (var (field, name) in given)
            if (!Common.Contains(field) && !Additional.Contains((type, field)) && !fields.Exists(allowed => allowed.Field == field))
                yield return $"{type} can't take {name}";
        foreach (var needed in fields)
            if (needed.IsRequired && !given.ContainsKey(needed.Field)) yield return $"{type} needs {needed.Field}";
    }
}
