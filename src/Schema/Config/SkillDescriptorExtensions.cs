namespace QV.Config;

public static class SkillDescriptorExtensions
{
    extension(ISkillDescriptor skill)
    {
        /// <summary>What has to be loaded before it can be used.</summary>
        public List<Asset> Assets => skill.Links.Assets;

        /// <inheritdoc cref="Assets"/>
        public List<EffectAsset> EffectAssets => skill.Links.EffectAssets;

        public Asset? IconAsset => skill.Links.IconAssets[0];

        /// <summary>For quick comparison with the types that are active in a battle.</summary>
        public BitSet<string> TypeSet => skill.Links.TypeSet;

        /// <summary>Whom it reaches. An empty set leaves nobody out.</summary>
        public IReadOnlySet<AffinityID> ApplyHeroAffinitySet => skill.Links.ApplyHeroAffinitySet;

        /// <inheritdoc cref="ApplyHeroAffinitySet"/>
        public IReadOnlySet<int> ApplyHeroTypeSet => skill.Links.ApplyHeroTypeSet;

        /// <inheritdoc cref="ApplyHeroAffinitySet"/>
        public IReadOnlySet<AffinityID> ApplyEnemyAffinitySet => skill.Links.ApplyEnemyAffinitySet;

        /// <inheritdoc cref="ApplyHeroAffinitySet"/>
        public IReadOnlySet<int> ApplyEnemyTypeSet => skill.Links.ApplyEnemyTypeSet;

        /// <summary>The skills that it makes in battle.</summary>
        public IEnumerable<string> SubSkillIds =>
            from effect in skill.SkillEffects ?? []
            where effect.Type is SkillEffectType.NewSkill or SkillEffectType.SubSkill
            from id in effect.Skillids ?? []
            select id;

        public Asset? GetIconAssetForAffinity(int affinity) =>
            affinity >= 0 && affinity < skill.Links.IconAssets.Count ? skill.Links.IconAssets[affinity] ?? skill.IconAsset : skill.IconAsset;

        /// <summary>
        /// Its name with its own numbers. Those of the hero are in it while the hero is on the stack of those who answer
        /// formulas.
        /// </summary>
        /// <param name="power">-1 for the skill's own.</param>
        public string GetFormattedDisplay(double power) => skill.Links.Texts.GetFormattedString(skill.Display, power);

        /// <inheritdoc cref="GetFormattedDisplay"/>
        public string GetFormattedDescription(double power) => skill.Links.Texts.GetFormattedString(skill.Description, power);

        /// <inheritdoc cref="GetFormattedDisplay"/>
        public string GetFormattedString(string? formatString, double power) => skill.Links.Texts.GetFormattedString(formatString, power);

        internal void AddSkillTerms(ISet<string> matchingTerms)
        {
            foreach (var effect in skill.SkillEffects ?? [])
            {
                matchingTerms.Add($"effect:{effect.Type.ToString().ToLowerInvariant()}");
                if (!string.IsNullOrEmpty(effect.Skill)) matchingTerms.Add($"type:{effect.Skill}");
            }
            matchingTerms.UnionWith(skill.SubSkillIds.Select(id => $"subskill:{id.ToLowerInvariant()}"));
            matchingTerms.UnionWith(skill.Types.Select(type => $"type:{type.ToLowerInvariant()}"));
        }

        /// <summary>A skill and all that it makes, level by level. What two of them make comes twice; a skill that makes itself comes once.</summary>
        internal IEnumerable<T> Walk<T>(OrderedMap<string, T> table) where T : class, ISkillDescriptor
        {
            var left = new Queue<Branch<T>>([new((T)skill, null)]);
            while (left.TryDequeue(out var branch))
            {
                yield return branch.Skill;
                foreach (var id in branch.Skill.SubSkillIds)
                    if (table[id] is var made && !branch.Holds(made)) left.Enqueue(new(made, branch));
            }
        }
    }

    private sealed record Branch<T>(T Skill, Branch<T>? Stem) where T : class
    {
        public bool Holds(T skill) => Skill == skill || Stem?.Holds(skill) == true;
    }
}
