using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>The stage of a battle, where the enemies of the current wave stand.</summary>
public sealed partial class BattleView : Component, IBattleControllerObserver
{
    private readonly OrderedMap<BattleEnemy, BattleEnemyView> _enemyViews = [];

    // Where skills place their status icons.
    [Set] public SceneObject? BattleIcons { get; set; }
    [Set] public SceneObject? BattleIconsRight { get; set; }
    [Set] public SceneObject? BattleIconsTop { get; set; }
    [Set] public SceneObject? BattleIconsBottom { get; set; }
    [Set] public SceneObject? BattleIconsCenter { get; set; }
    [Set] public SceneObject? HealthIcons { get; set; }

    /// <summary>Those on stage; an enemy without a view has no entry.</summary>
    public OrderedMap<BattleEnemy, BattleEnemyView> GetBattleEnemyViews() => _enemyViews;

    public BattleEnemyView? GetBattleEnemyView(BattleEnemy enemy)
    {
        if (_enemyViews.TryGetValue(enemy, out var view)) return view;
        World.Log.Warning($"Failed to get BattleEnemyView for {enemy}");
        return null;
    }

    /// <summary>The enemy nearest to a point of the window, in pixels with Y up, or null on an empty stage.</summary>
    public BattleEnemy? PickEnemy(float x, float y) => null;

    /// <summary>Makes the enemy the manual target, or clears the target when it already is.</summary>
    public void SelectEnemy(BattleEnemy enemy) { }

    public void DeselectEnemies() { }

    /// <summary>Introduces an enemy: the camera looks at it, and a panel names it.</summary>
    public Routine FocusOnEnemy(BattleEnemy enemy) => StartRoutine(RoutineUtil.Nothing());

    public void CleanUpEnemySkillView(BattleEnemySkill skill) { }

    /// <summary>Clicks on the hero's card.</summary>
    public void SimulateHeroClick(BattleTeamHero hero) { }

    /// <summary>Closes the text about stored gems.</summary>
    public void TouchUpAllStoredIcons() { }
}
