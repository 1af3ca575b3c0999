using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed partial class BattleView
{
    /// <summary>The priority from which even known enemies are introduced.</summary>
    private const int AlwaysIntroduced = ConfigConstants.FocusBoss;

    /// <summary>The timeout of an introduction in seconds.</summary>
    private const double LongestFocus = 8;

    private const string FocusState = "Focus";
    private const int FocusLayer = 1;

    private BattleEnemyView? _highlightedEnemyView;
    private SceneObject? _enemySelectionInstance;

    /// <summary>Marks the manual target.</summary>
    [Set] public ObjectTemplate? EnemySelectionTemplate { get; set; }

    /// <summary>The enemy nearest to a point of the window, in pixels with Y up, or null on an empty stage.</summary>
    public BattleEnemy? PickEnemy(float x, float y)
    {
        var (nearest, least) = ((BattleEnemy?)null, float.MaxValue);
        foreach (var (enemy, view) in _enemyViews)
        {
            if (!view.IsAlive() || view.GetNearPixelDistance2(new(x, y)) is var distance && distance >= least) continue;
            (nearest, least) = (enemy, distance);
        }
        return nearest;
    }

    /// <summary>
    /// The battle decides what a tap means; on a stage without one it marks the enemy. While a hero's description covers the enemies, a tap only
    /// closes it.
    /// </summary>
    public void OnPointerClick(PointerEvent pointer)
    {
        if (TeamView.Live() is { } team && team.PressedHero() is not null) team.DismissHeroSkillInfo();
        else if (BattleController.Instance.Live() is { } controller)
        {
            if (controller.Moves.IsWaitingForMatch && PickDrop(pointer.Position) is { } dead) controller.EnemyTurn.EnemyDropTapped(dead);
            else controller.Attacks.SelectTarget(pointer.Position, clickCount: 1);
        }
        else if (PickEnemy(pointer.Position.X, pointer.Position.Y) is { } enemy) SelectEnemy(enemy);
    }

    /// <summary>Makes the enemy the manual target, or clears the target when it already is.</summary>
    public void SelectEnemy(BattleEnemy enemy)
    {
        if (EnemySelectionTemplate is null || IsRaidBossBattle || _battle is null) return;
        if (_battle.SelectedEnemy == enemy)
        {
            DeselectEnemies();
            return;
        }
        if (FindView(enemy)?.AnimatorView.Live()?.CardObj.Live() is not { } card) return;
        _enemySelectionInstance.Live()?.SendDown("Kill");
        _enemySelectionInstance = EnemySelectionTemplate.Make(card);
        _battle.SelectedEnemy = enemy;
        _battle.ManualTargetCount++;
    }

    public void DeselectEnemies()
    {
        _enemySelectionInstance.Live()?.SendDown("Kill");
        _enemySelectionInstance = null;
        if (_battle is not null) _battle.SelectedEnemy = null;
    }

    /// <summary>Introduces an enemy: the camera focuses on it, and a panel shows its name. Further requests during an introduction are ignored.</summary>
    public Routine FocusOnEnemy(BattleEnemy enemy) => StartRoutine(FocusEnemy(enemy));

    /// <summary>Sets the opacity of the panel that introduces the enemy. The displays of all enemies fade out as it fades in.</summary>
    public void FadeEnemyName(float amount)
    {
        HudView.FocusPanel.Live()?.Fade(amount);
        HudView.EnemyHud.Need<Group>().Opacity = 1 - amount;
    }

    /// <summary>Moves the panel below the enemy, as far as there is room.</summary>
    public void PlaceEnemyName(BattleEnemyView view)
    {
        const float MostShift = 33;
        if (HudView.FocusPanel.Live() is not { } panel) return;
        var place = HudView.PlaceOf(BattleCamera.WorldToScreen(view.GetFocusWorld()).XY());
        panel.Rect.AnchoredPosition = panel.Rect.AnchoredPosition with { X = Math.Clamp(place.X, -MostShift, MostShift) };
    }

    private IEnumerator FocusEnemy(BattleEnemy enemy)
    {
        if (_highlightedEnemyView.IsAlive() || FindView(enemy) is not { AnimatorView.Animator: { } animator } view) yield break;
        _highlightedEnemyView = view;
        try
        {
            animator.SetTrigger(FocusState);
            HudView.FocusPanel.Live()?.Show(enemy, view.StatusIconContainer.Live()?.GetAllBelow<SkillStatusIcon>() ?? []);
            var end = Clock.Time + LongestFocus;
            // The enemy may die before the introduction has ended.
            while (animator.IsAlive() && animator.State(FocusLayer)?.Name != FocusState && Clock.Time < end) yield return null;
            while (animator.IsAlive() && animator.State(FocusLayer)?.Name == FocusState && Clock.Time < end) yield return null;
        }
        finally
        {
            FadeEnemyName(0);
            _highlightedEnemyView = null;
        }
    }

    /// <summary>
    /// Returns the enemy of a new wave to introduce: the unknown one with the highest priority, and among equals the one
    /// with the highest attack. Enemies without a priority are never introduced.
    /// </summary>
    private BattleEnemy? ChooseIntroduction(BattleWave wave)
    {
        if (IsRaidBossBattle || IsPlayerBattle) return null;
        BattleEnemy? chosen = null;
        foreach (var enemy in wave.Enemies)
        {
            var priority = enemy.Enemy.FocusPriority;
            if (priority <= 0 || (priority != AlwaysIntroduced && _battle?.EnemyHasBeenDefeated(enemy.Enemy) != false)) continue;
            if (chosen is null || (priority, AttackOf(enemy)).CompareTo((chosen.Enemy.FocusPriority, AttackOf(chosen))) > 0) chosen = enemy;
        }
        return chosen;

        static double AttackOf(BattleEnemy enemy) => enemy.WaveEnemy?.Attack ?? 0;
    }
}
