using System.Collections.Frozen;

namespace QV.Config;

public partial class Enemy : IConfigSetup, IDataSearchable
{
    /// <summary>The name of enemies that are created at runtime, such as raid bosses.</summary>
    public string Display { get; set; } = "";

    public HeroAsset HeroAsset { get; private set; } = null!;
    public AffinityID AffinityId { get; private set; }

    /// <summary>The hero that provides the enemy's name and types, independent of its skin.</summary>
    public Hero ConfigHero { get; private set; } = null!;

    /// <summary>The hero that the enemy can drop.</summary>
    public Hero? DropHero { get; private set; }

    public Asset EnemyFxAsset { get; private set; } = null!;
    public Asset DeathFxAsset { get; private set; } = null!;
    public IReadOnlySet<int> HeroTypeIdsSet { get; private set; } = FrozenSet<int>.Empty;

    public void Setup(Data data)
    {
        var wearsSkin = SkinId is not (null or "" or Profile.ProfileConstants.NoSkin);
        HeroAsset = data.HeroAssets[wearsSkin && data.Skins.TryGetValue(SkinId!, out var skin) ? skin.HeroAssetId : HeroAssetId];
        AffinityId = HeroAsset.AffinityId;
        ConfigHero = data.Heroes[HeroAssetId];
        EnemyFxAsset = data.Assets[EnemyFxAssetId];
        DeathFxAsset = data.Assets[DeathFxAssetId];
        DropHero = Data.Link(data.Heroes, DropHeroId);
        HeroTypeIdsSet = HeroTypeIds.ToHashSet();
        data.SkillsOnEnemies.UnionWith(SkillIds.Select(id => data.EnemySkills[id]));
    }

    /// <summary>Creates an enemy that is not part of the configuration. It only holds skills and doesn't appear in the battle.</summary>
    /// <param name="hero">The hero that provides the affinity and types, if any.</param>
    public static Enemy CreateProxy(string enemyId, Hero? hero, List<string> skillIds) => new()
    {
        EnemyId = enemyId, HeroAssetId = hero?.HeroId ?? "", DropHeroId = "", EnemyFxAssetId = "", DeathFxAssetId = "",
        HeroTypeIds = hero?.HeroTypeIds ?? [], HeroTypeIdsSet = hero?.HeroTypeIdsSet ?? FrozenSet<int>.Empty, SkillIds = skillIds,
        ConfigHero = hero ?? Hero.NullHero, AffinityId = hero?.AffinityId ?? AffinityID.Clear,
    };

    public void SetAffinity(AffinityID affinity) => AffinityId = affinity;

    public void AddTerms(ISet<string> matchingTerms) => matchingTerms.UnionWith(SkillIds.Select(id => $"skill:{id.ToLowerInvariant()}"));
}
