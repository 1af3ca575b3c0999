namespace QV.Config;

/// <summary>The resolved references of a skill. Created anew on each setup.</summary>
public sealed class SkillLinks
{
    public List<Asset> Assets { get; }
    public List<EffectAsset> EffectAssets { get; } = [];

    /// <summary>The main icon, followed by one for each affinity; null if there is none.</summary>
    public List<Asset?> IconAssets { get; }

    public BitSet<string> TypeSet { get; }
    public IReadOnlySet<AffinityID> ApplyHeroAffinitySet { get; }
    public IReadOnlySet<int> ApplyHeroTypeSet { get; }
    public IReadOnlySet<AffinityID> ApplyEnemyAffinitySet { get; }
    public IReadOnlySet<int> ApplyEnemyTypeSet { get; }
    public SkillTexts Texts { get; }

    internal SkillLinks(Data data, ISkillDescriptor skill)
    {
        Assets = [.. skill.AssetIds.Select(id => data.Assets[id])];
        IconAssets = [Data.Link(data.Assets, skill.IconAssetId), .. (skill.AffinityIconAssetIds ?? []).Select(id => Data.Link(data.Assets, id))];
        TypeSet = data.SkillTypeSet.Subset(skill.Types);
        ApplyHeroAffinitySet = ToSet(skill.ApplyHeroAffinity, Affinity.EmptySet);
        ApplyHeroTypeSet = ToSet(skill.ApplyHeroType, Data.EmptyHeroTypeSet);
        ApplyEnemyAffinitySet = ToSet(skill.ApplyEnemyAffinity, Affinity.EmptySet);
        ApplyEnemyTypeSet = ToSet(skill.ApplyEnemyType, Data.EmptyHeroTypeSet);
        Texts = new(data, skill);
        skill.SkillEffects ??= [];
        foreach (var effect in skill.SkillEffects.Concat(skill.Initializers ?? [])) effect.Setup(data, EffectAssets);
    }

    private static IReadOnlySet<T> ToSet<T>(List<T> list, IReadOnlySet<T> empty) => list.Count == 0 ? empty : list.ToHashSet();
}
