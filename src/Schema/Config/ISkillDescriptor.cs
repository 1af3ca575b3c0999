namespace QV.Config;

/// <summary>What hero skills and enemy skills have in common, so that a battle and its screens can treat them alike.</summary>
public interface ISkillDescriptor : IDataSearchable
{
    List<SkillEffect>? Initializers { get; set; }

    /// <summary>There after the setup, if only empty.</summary>
    List<SkillEffect>? SkillEffects { get; set; }

    List<string> Types { get; set; }
    AffinityID Affinity { get; }
    bool AffinityIsSet { get; }
    double Power { get; set; }
    int TriggerPriority { get; }

    /// <summary>Players are not told of it.</summary>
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
