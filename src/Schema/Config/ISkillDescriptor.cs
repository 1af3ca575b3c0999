namespace QV.Config;

/// <summary>The common part of hero skills and enemy skills, so that battles and screens can handle both.</summary>
public interface ISkillDescriptor : IDataSearchable
{
    List<SkillEffect>? Initializers { get; set; }

    /// <summary>Never null after the setup.</summary>
    List<SkillEffect>? SkillEffects { get; set; }

    List<string> Types { get; set; }
    AffinityID Affinity { get; }
    bool AffinityIsSet { get; }
    double Power { get; set; }
    int TriggerPriority { get; }

    /// <summary>Whether the skill is hidden from players.</summary>
    bool HideInUi { get; }

    LocalizedString Display { get; }
    LocalizedString Description { get; }
    List<string> AssetIds { get; }
    string IconAssetId { get; }
    List<string>? AffinityIconAssetIds { get; }
    List<AffinityID> ApplyHeroAffinity { get; }
    List<int> ApplyHeroType { get; }
    List<AffinityID> ApplyEnemyAffinity { get; }
    List<int> ApplyEnemyType { get; }

    SkillLinks Links { get; }
}
