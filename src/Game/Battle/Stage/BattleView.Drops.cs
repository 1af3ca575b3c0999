using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

public sealed partial class BattleView
{
    /// <summary>Seconds of a drop's flight, after which it is removed, and between the flights of a wave's drops.</summary>
    private const float FlightTime = 1, DropRemains = 2, BetweenFlights = 0.1f;

    /// <summary>Seconds in which a chest appears.</summary>
    private const float ChestTime = 0.5f;

    /// <summary>The height of a chest's centre above the ground, and the radius in which it can be tapped, in units of the stage.</summary>
    private const float ChestCentre = 9, ChestReach = 15;

    private readonly Dictionary<BattleEnemy, SceneObject> _enemyDropViews = [];
    private readonly List<Routine> _deathWaits = [];
    private Routine? _dropFlights;

    /// <summary>Starts the death of an enemy; <see cref="GamerAttackEnd"/> waits for it.</summary>
    public IEnumerator? EnemyDeath(BattleEnemy enemy)
    {
        if (_battle?.SelectedEnemy == enemy) DeselectEnemies();
        if (FindView(enemy) is { } view) this.Launch(EnemyDie(enemy, view), _deathWaits);
        if (!IsRaidBossBattle && !IsPlayerBattle && enemy.HasDrop() && BattleController.Instance.Live() is { } controller)
            controller.Model.ContinueTracker?.CollectRewards(enemy.WaveEnemy!.Rewards);
        return null;
    }

    /// <summary>Waits for all deaths, including those that start meanwhile, and removes the dead enemies.</summary>
    public IEnumerator GamerAttackEnd()
    {
        var deadEnemies = _currentWave?.Enemies.FindAll(enemy => enemy.CurrentHealthPoints <= 0) ?? [];
        while (_deathWaits.Count > 0)
        {
            Routine[] deaths = [.. _deathWaits];
            _deathWaits.Clear();
            foreach (var death in deaths) yield return death.Outcome;
        }
        foreach (var enemy in deadEnemies)
        {
            if (!_enemyViews.Remove(enemy, out var view)) continue;
            if (view.IsAlive()) view.Object.Destroy();
        }
    }

    /// <summary>Sends the wave's drops to the display, and moves the camera back if it had come closer.</summary>
    public IEnumerator? CollectAllEnemyDrops(BattleWave wave)
    {
        _dropFlights = StartRoutineFast(AsyncCollectAllEnemyDrops(wave));
        return IsPlayerBattle && Zoom > 0 ? ZoomTo(0, Ease.InOut) : null;
    }

    public IEnumerator CollectEnemyDrop(BattleWave wave, BattleEnemy enemy)
    {
        if (AnimateEnemyDrop(enemy) is > 0 and var seconds) yield return Wait.Seconds(seconds);
    }

    /// <summary>Stores the drop of an enemy until it is collected. Only the first drop of each enemy counts.</summary>
    public void AddDropView(BattleEnemy enemy, SceneObject drop) => _enemyDropViews.TryAdd(enemy, drop);

    /// <summary>Returns the dead enemy whose drop is at this point of the window, in pixels with Y up.</summary>
    public BattleEnemy? PickDrop(Vector2 point)
    {
        var (nearest, least) = ((BattleEnemy?)null, 1f);
        foreach (var (enemy, drop) in _enemyDropViews)
        {
            if (!drop.IsAlive()) continue;
            var centre = drop.Transform.Position + Vector3.UnitY * ChestCentre;
            var onScreen = BattleCamera.WorldToScreen(centre).XY();
            var reach = Vector2.Distance(onScreen, BattleCamera.WorldToScreen(centre + Vector3.UnitY * ChestReach).XY());
            if (Vector2.Distance(onScreen, point) / reach is var distance && distance < least) (nearest, least) = (enemy, distance);
        }
        return nearest;
    }

    private IEnumerator EnemyDie(BattleEnemy enemy, BattleEnemyView view)
    {
        var place = view.Transform.LocalPosition;
        yield return view.Die();
        var amount = enemy.WaveEnemy?.GetTotalDropCatalystAmount() ?? 0;
        if (_enemyDropViews.ContainsKey(enemy) || amount <= 0 || TreasureDropTemplate is null) yield break;
        var anchor = new SceneObject("DropAnchor", Container, layout: false);
        anchor.Transform.LocalPosition = place with { Y = 0 };
        var chest = TreasureDropTemplate.Make(anchor);
        chest.Name = $"{enemy.Enemy.HeroAsset.GetCardAssetPath()}_TreasureDrop_{amount}";
        AddDropView(enemy, anchor);
        yield return Wait.Seconds(ChestTime);
    }

    private IEnumerator AsyncCollectAllEnemyDrops(BattleWave wave)
    {
        var longest = 0f;
        var dropped = wave.Enemies.FindAll(_enemyDropViews.ContainsKey);
        foreach (var enemy in dropped)
        {
            longest = Math.Max(longest, AnimateEnemyDrop(enemy));
            if (enemy != dropped[^1]) yield return Wait.Seconds(BetweenFlights);
        }
        if (longest > 0) yield return Wait.Seconds(longest);
    }

    /// <summary>Moves a drop to the display, first upwards and then towards it.</summary>
    /// <returns>Seconds to wait; 0 without a drop.</returns>
    private float AnimateEnemyDrop(BattleEnemy enemy)
    {
        if (!_enemyDropViews.Remove(enemy, out var drop) || !drop.IsAlive()) return 0;
        drop.GetBelow<TreasureDrop>(inactiveToo: true).Live()?.StopShake();
        drop.Active = true;
        var start = drop.Transform.Position;
        var end = BattleCamera.ScreenToWorld(new(HudView.DropAnchorOnScreen, BattleCamera.WorldToScreen(start).Z));
        var path = new BezierPath(start, start with { Y = end.Y }, start with { Y = end.Y / 2 }, end);
        drop.Count(0, 1, FlightTime, part => drop.Transform.Position = path.At(part), Ease.Out);
        drop.Transform.ScaleTo(0, FlightTime, Ease.Out);
        StartRoutine(RemoveLater(drop));
        return FlightTime;
    }

    private static IEnumerator RemoveLater(SceneObject drop)
    {
        yield return Wait.Seconds(DropRemains);
        if (drop.IsAlive()) drop.Destroy();
    }
}
