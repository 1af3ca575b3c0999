namespace QV.Config;

public static class SkillDescriptorExtensions
{
    extension(ISkillDescriptor skill)
    {
        /// <summary>The assets to load before the skill is used.</summary>
        public List<Asset> Assets => skill.Links.Assets;

        /// <inheritdoc cref="extension(ISkillDescriptor).Assets"/>
        public List<EffectAsset> EffectAssets => skill.Links.EffectAssets;

        public Asset? IconAsset => skill.Links.IconAssets[0];

        /// <summary>The skill's types as a bit set, for fast comparison with the active types in a battle.</summary>
        public BitSet<string> TypeSet => skill.Links.TypeSet;

        /// <summary>The restrictions on targets. An empty set means no restriction.</summary>
        public IReadOnlySet<AffinityID> ApplyHeroAffinitySet => skill.Links.ApplyHeroAffinitySet;

        /// <inheritdoc cref="extension(ISkillDescriptor).ApplyHeroAffinitySet"/>
        public IReadOnlySet<int> ApplyHeroTypeSet => skill.Links.ApplyHeroTypeSet;

        /// <inheritdoc cref="extension(ISkillDescriptor).ApplyHeroAffinitySet"/>
        public IReadOnlySet<AffinityID> ApplyEnemyAffinitySet => skill.Links.ApplyEnemyAffinitySet;

        /// <inheritdoc cref="extension(ISkillDescriptor).ApplyHeroAffinitySet"/>
        public IReadOnlySet<int> ApplyEnemyTypeSet => skill.Links.ApplyEnemyTypeSet;

        /// <summary>The ids of the skills that this one creates in battle.</summary>
        public IEnumerable<string> SubSkillIds =>
            from effect in skill.SkillEffects ?? []
            where effect.Type is SkillEffectType.NewSkill or SkillEffectType.SubSkill
            from id in effect.Skillids ?? []
            select id;

        public Asset? GetIconAssetForAffinity(int affinity) =>
            affinity >= 0 && affinity < skill.Links.IconAssets.Count ? skill.Links.IconAssets[affinity] ?? skill.IconAsset : skill.IconAsset;

        /// <summary>
        /// Returns the name with the skill's values filled in. Values of the hero are included if the hero is on the
        /// formula context's stack.
        /// </summary>
        /// <param name="power">-1 for the skill's own power.</param>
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

        /// <summary>
        /// Returns the skill and all skills that it creates, breadth first. A skill that is created twice is returned
        /// twice; cycles are cut.
        /// </summary>
        internal IEnumerable<T> Walk<T>(OrderedMap<string, T> table) where T : class, ISkillDescriptor
        {
            var left = new Queue<Branch<T>>([new((T)skill, null)]);
            while (left.TryDequeue(out var branch))
            {
                yield return branch.Skill;
                foreach (var id in branch.Skill.SubSkillIds)
                    if (table[id] is var subSkill && !branch.Holds(subSkill)) left.Enqueue(new(subSkill, branch));
            }
        }
    }

    private sealed record Branch<T>(T Skill, Branch<T>? Stem) where T : class
    {
        public bool Holds(T skill) => Skill == skill || Stem?.Holds(skill) == true;
    }
}
