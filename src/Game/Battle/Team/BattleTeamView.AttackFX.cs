using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The shots of this turn: the best gem that was matched of an affinity gives its heroes theirs.</summary>
public sealed partial class BattleTeamView
{
    private static readonly AffinityID[] Elements = [AffinityID.Fire, AffinityID.Water, AffinityID.Earth, AffinityID.Light, AffinityID.Dark];

    private readonly Dictionary<AffinityID, GemType> _gemRanks = [];

    /// <summary>At the beginning of each turn.</summary>
    public void ResetAttackFX(BoardConfig boardConfig)
    {
        foreach (var affinity in Elements)
            if (boardConfig.DefaultGemFamily.GetAffinity(affinity) is { } gemType) _gemRanks[affinity] = gemType;
    }

    /// <summary>A gem of a higher rank than those before strengthens the attack of its heroes.</summary>
    public void BoostAttackVFX(BoardGem gem)
    {
        if (_gemRanks.TryGetValue(gem.Affinity, out var best) && gem.GemType.Rank > best.Rank) _gemRanks[gem.Affinity] = gem.GemType;
    }

    /// <summary>Null for anything but an element.</summary>
    public ObjectTemplate? ProjectileAttackTemplateForAffinity(AffinityID affinity) => BattleTeamHeroView.TemplateOf(_gemRanks.GetValueOrDefault(affinity));
}
