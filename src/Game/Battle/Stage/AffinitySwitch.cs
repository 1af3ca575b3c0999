using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows only the objects for the affinity of the hero or enemy in whose view it is. Those for <see cref="AffinityID.Any"/> are always shown.
/// </summary>
public sealed class AffinitySwitch : Component
{
    /// <summary>By default, the view above it.</summary>
    [Set] public BattleTeamHeroView? HeroView { get; set; }

    /// <inheritdoc cref="HeroView"/>
    [Set] public BattleEnemyView? EnemyView { get; set; }

    [Set] public List<AffinityIDObject> Map { get; init; } = [];

    protected override void OnFirstFrame()
    {
        var hero = (HeroView.Live() ?? Object.GetAbove<BattleTeamHeroView>())?.Hero;
        var enemy = (EnemyView.Live() ?? Object.GetAbove<BattleEnemyView>())?.Enemy;
        var affinity = hero?.AffinityId ?? enemy?.AffinityId ?? AffinityID.Any;
        foreach (var entry in Map) entry.Object.Active = entry.Affinity == AffinityID.Any || entry.Affinity == affinity;
    }
}
