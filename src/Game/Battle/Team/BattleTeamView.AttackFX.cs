using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The shots of this turn. The highest matched gem of an affinity determines those of its heroes.</summary>
public sealed partial class BattleTeamView
{
    private static readonly AffinityID[] Elements = [AffinityID.Fire, AffinityID.Water, AffinityID.Earth, AffinityID.Light, AffinityID.Dark];

    private readonly Dictionary<AffinityID, GemType> _gemRanks = [];

    /// <summary>Resets the shots at the start of each turn.</summary>
    public void ResetAttackFX(BoardConfig boardConfig)
    {
        foreach (var affinity in Elements)
            if (boardConfig.DefaultGemFamily.GetAffinity(affinity) is { } gemType) _gemRanks[affinity] = gemType;
    }

    /// <summary>Upgrades the attack effects of the gem's heroes, if its rank is higher than before.</summary>
    public void BoostAttackVFX(BoardGem gem)
    {
        if (_gemRanks.TryGetValue(gem.Affinity, out var best) && gem.GemType.Rank > best.Rank) _gemRanks[gem.Affinity] = gem.GemType;
    }

    /// <summary>Returns the template of an affinity's shot, or null if it has none.</summary>
    public ObjectTemplate? ProjectileAttackTemplateForAffinity(AffinityID affinity) => BattleTeamHeroView.TemplateOf(_gemRanks.GetValueOrDefault(affinity));
}
