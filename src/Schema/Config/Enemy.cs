using System.Collections.Frozen;

namespace QV.Config;

public partial class Enemy : IConfigSetup, IDataSearchable
{
    /// <summary>Of enemies that a battle makes up, such as a raid boss.</summary>
    public string Display { get; set; } = "";

    public HeroAsset HeroAsset { get; private set; } = null!;
    public AffinityID AffinityId { get; private set; }

    /// <summary>Gives it its name and its types, whatever it wears.</summary>
    public Hero ConfigHero { get; private set; } = null!;

    /// <summary>Whom it may leave behind.</summary>
    public Hero? DropHero { get; private set; }

    public Asset EnemyFxAsset { get; private set; } = null!;
    public Asset DeathFxAsset { get; private set; } = null!;
    public IReadOnlySet<int> HeroTypeIdsSet { get; private set; } = FrozenSet<int>.Empty;

    public void Setup(Data data)
    {
        var wearsSkin = SkinId is not (null or "" or Profile.ProfileConstants.NoSkin);
        HeroAsset = data.HeroAssets[wearsSkin ? data.Skins[SkinId!].HeroAssetId : HeroAssetId];
        AffinityId = HeroAsset.AffinityId;
        ConfigHero = data.Heroes[HeroAssetId];
        EnemyFxAsset = data.Assets[EnemyFxAssetId];
        DeathFxAsset = data.Assets[DeathFxAssetId];
        DropHero = Data.Link(data.Heroes, DropHeroId);
        HeroTypeIdsSet = HeroTypeIds.ToHashSet();
        data.SkillsOnEnemies.UnionWith(SkillIds.Select(id => data.EnemySkills[id]));
    }

    /// <summary>One without a place in the configuration. It carries skills, and nobody sees or fights it.</summary>
    /// <param name="hero">Whose affinity and types it has, if any.</param>
    public static Enemy CreateProxy(string enemyId, Hero? hero, List<string> skillIds) => new()
    {
        EnemyId = enemyId, HeroAssetId = hero?.HeroId ?? "", DropHeroId = "", EnemyFxAssetId = "", DeathFxAssetId = "",
        HeroTypeIds = hero?.HeroTypeIds ?? [], HeroTypeIdsSet = hero?.HeroTypeIdsSet ?? FrozenSet<int>.Empty, SkillIds = skillIds,
        ConfigHero = hero ?? Hero.NullHero, AffinityId = hero?.AffinityId ?? AffinityID.Clear,
    };

    public void SetAffinity(AffinityID affinity) => AffinityId = affinity;

    public void AddTerms(ISet<string> matchingTerms) => matchingTerms.UnionWith(SkillIds.Select(id => $"skill:{id.ToLowerInvariant()}"));
}
