using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed partial class BattleView
{
    /// <summary>Seconds between the entrances of two enemies, and the additional delay for each new row.</summary>
    private const float EntranceInterval = 0.2f, RowInterval = 0.5f;

    /// <summary>The scale of formation slots: enemies are at half their distance.</summary>
    private const float SlotScale = 0.5f;

    /// <summary>The overlap that is allowed with neighbours and the edges of the view, for arms and wings.</summary>
    private const float Overlap = 1.04f;

    /// <summary>The number of enemies above which they are smaller, since the rows are close together.</summary>
    private const int CrowdedFrom = 3;
    private const float CrowdedSize = 0.95f;

    /// <summary>The distance between enemies without a formation, in units.</summary>
    private const float EvenSpread = 45;

    /// <summary>Seconds of loading after which a spinner appears.</summary>
    private const float SpinnerDelay = 0.5f;

    /// <summary>The maximum number of cards in an effect.</summary>
    private const int MostPortalCards = 5;

    /// <summary>Seconds in which the spotlight on a boss appears and disappears.</summary>
    private const float SpotlightTime = 0.4f;

    private const string IdleTag = "Idle";

    /// <summary>The landed enemies of each arriving wave.</summary>
    private readonly Dictionary<BattleWave, Dictionary<Animator, bool>> _enemyLandingMonitor = [];

    /// <summary>The assets of enemies on a stage without a battle.</summary>
    private readonly List<AssetRequestBase> _assetRefs = [];

    /// <summary>Shows the entrance of a wave. Ends when all enemies have landed and are idle.</summary>
    public IEnumerator SpawnEnemies(BattleWave wave)
    {
        yield return PlayPortal(wave);
        var slots = EnemyFormationUtil.GetSlots(wave.EnemyFormation);
        if (slots.Length != wave.Enemies.Count) slots = SpreadEvenly(wave.Enemies.Count);
        yield return Preload(wave.Enemies);

        var chosen = ChooseIntroduction(wave);
        yield return CreateEnemyViews(wave, slots, chosen);
        if (wave.WaveType != MissionWaveType.Puzzle) CreateSkillViews(wave.Enemies);

        var spotlight = wave.WaveType == MissionWaveType.Boss ? HudView.Spotlight.Live() : null;
        spotlight?.FadeTo(1, SpotlightTime);
        EnterInOrder(wave, slots);
        if (chosen is not null)
        {
            var focus = FocusOnEnemy(chosen);
            BattleController.Instance.Live()?.AddDebugWait(focus);
        }

        if (!IsRaidBossBattle)
            foreach (var enemy in wave.Enemies) yield return WaitUntilIdle(enemy);
        spotlight.Live()?.FadeTo(0, SpotlightTime);
        foreach (var view in _enemyViews.Values) view.ShowHUD();
        if (!IsPlayerBattle) yield break;
        yield return ZoomTo(HackZoom ? GvGZoom : (float)ConfigManager.Data.Settings.GuildWarZoomAmount, Ease.Out);
    }

    /// <param name="chosen">The enemy that is introduced, or null.</param>
    private IEnumerator CreateEnemyViews(BattleWave wave, EnemyFormationSlot[] slots, BattleEnemy? chosen)
    {
        if (BattleEnemySummonSlotsUtil.NeedsWaveReset(wave.WaveNumber)) BattleEnemySummonSlotsUtil.ClearSlots();
        var setups = new List<Routine>();
        for (var i = 0; i < wave.Enemies.Count; i++)
        {
            var enemy = wave.Enemies[i];
            if (i < wave.EnemyFormation.Count) BattleEnemySummonSlotsUtil.AddEnemyAtIndex(enemy, wave.EnemyFormationId, i);
            var view = CreateEnemyView(enemy, slots[i]);
            view.SkipIntro = wave.WaveNumber == _battle?.FirstWaveNumber && enemy.WaveEnemy is { SkipIntro: true };
            view.HilightEnemy = enemy == chosen;
            if (IsRaidBossBattle) view.EnemyHudView = HudView.RaidBossHud;
            this.Launch(view.Setup(enemy, slots[i], firstEnemy: i == 0, RoomFor(slots, i)), setups);
        }
        foreach (var wait in setups) yield return wait.Outcome;
        BattleHUDView.ArrangeEnemyHud(_enemyViews.Values);
    }

    /// <summary>Lets the back row enter first.</summary>
    private void EnterInOrder(BattleWave wave, EnemyFormationSlot[] slots)
    {
        var order = EnemyFormationUtil.IndexesOrderedLeftRightBackFront(slots);
        var (row, delay) = (order.Length > 0 ? slots[order[0]].PositionAngle.Z : 0, 0f);
        foreach (var (entrance, i) in order.Index())
        {
            if (slots[i].PositionAngle.Z < row) (row, delay) = (slots[i].PositionAngle.Z, delay + RowInterval);
            if (FindView(wave.Enemies[i]) is { } view) StartEntrance(wave, view, EntranceInterval * entrance + delay);
        }
    }

    /// <summary>Shows the entrance of summoned enemies, in the free slots of the effect's formation.</summary>
    public IEnumerator SkillSpawnEnemies(List<BattleEnemy> enemies, SkillEffect effect)
    {
        if (_currentWave is not { } wave || effect.Formation is not { } formation) yield break;
        var slots = EnemyFormationUtil.GetSlots(ConfigManager.Data.EnemyFormations![formation]);
        yield return Preload(enemies);
        var setups = new List<Routine>();
        var queue = new Queue<BattleEnemy>(enemies);
        for (var i = 0; i < slots.Length && queue.Count > 0; i++)
        {
            if (BattleEnemySummonSlotsUtil.GetEnemyAtIndex(i, formation) is { CurrentHealthPoints: > 0 }) continue;
            var enemy = queue.Dequeue();
            this.Launch(CreateEnemyView(enemy, slots[i]).Setup(enemy, slots[i], firstEnemy: i == 0, RoomFor(slots, i)), setups);
            BattleEnemySummonSlotsUtil.AddEnemyAtIndex(enemy, formation, i);
        }
        foreach (var wait in setups) yield return wait.Outcome;
        BattleHUDView.ArrangeEnemyHud(_enemyViews.Where(static entry => entry.Key.CurrentHealthPoints > 0).Select(static entry => entry.Value));
        CreateSkillViews(enemies);
        foreach (var enemy in enemies)
            if (FindView(enemy) is { } view) StartEntrance(wave, view, 0);
        foreach (var view in _enemyViews.Values) view.ShowHUD();
    }

    /// <summary>Called when an enemy has landed. After the last one of the group, all cards turn into figures simultaneously.</summary>
    public void EnemyLandCompletion(Animator animator)
    {
        foreach (var (wave, landed) in _enemyLandingMonitor)
        {
            if (!landed.ContainsKey(animator)) continue;
            landed[animator] = true;
            // Ignore enemies that were killed before landing.
            if (landed.Any(one => !one.Value && one.Key.IsAlive())) return;
            _enemyLandingMonitor.Remove(wave);
            StartRoutineFast(TurnCards([.. landed.Keys]));
            return;
        }
    }

    /// <summary>The cards wait for the camera, so that players see the transition.</summary>
    private IEnumerator TurnCards(List<Animator> cards)
    {
        if (_walk is { Ended: false } walk) yield return walk.Outcome;
        foreach (var card in cards)
            if (card.IsAlive()) card.SetTrigger("StartCard2Hero");
    }

    private IEnumerator PlayPortal(BattleWave wave)
    {
        if (_introFXInstance.Live() is not { } portal) yield break;
        _introFXInstance = null;
        portal.SendDown("SetupCards", wave.Enemies.ConvertAll(enemy => enemy.AffinityId));
        if (portal.Get<Machine>() is not { } machine) yield break;
        machine.Set("cards", Math.Min(wave.Enemies.Count, MostPortalCards));
        yield return this.DispatchBridgedEvent(machine, "EnemyEnter");
    }

    private IEnumerator Preload(List<BattleEnemy> enemies)
    {
        var requests = enemies.SelectMany(static enemy => BattleEnemyView.RequestAssets(enemy.Enemy)).ToList();
        // A battle releases them after the next wave has arrived.
        if (BattleController.Instance.Live()?.Scene is { } scene)
            foreach (var request in requests) scene.HoldAssetRef(request);
        else _assetRefs.AddRange(requests);
        if (requests.TrueForAll(request => request.Done)) yield break;
        // Stages without a battle have no chrome that could show a spinner.
        var spinner = BattleController.Instance.IsAlive() ? ChromeManager.Instance.RequestSpinner(SpinnerDelay, "") : null;
        try
        {
            foreach (var request in requests)
                while (!request.Done) yield return null;
        }
        finally
        {
            if (spinner is not null) ChromeManager.Instance.SpinnerDone(spinner);
        }
    }

    private void ReleaseAssets()
    {
        foreach (var request in _assetRefs) request.Release(cachePromote: true);
        _assetRefs.Clear();
    }

    private BattleEnemyView CreateEnemyView(BattleEnemy enemy, EnemyFormationSlot slot)
    {
        var anchor = new SceneObject($"{enemy.Enemy.EnemyId} Anchor", Container, layout: false);
        var place = slot.PositionAngle;
        anchor.Transform.LocalPosition = SlotScale * place.XYZ();
        anchor.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(place.W));
        var view = anchor.Add(new BattleEnemyView { Stage = this });
        _enemyViews[enemy] = view;
        return view;
    }

    /// <summary>Returns positions side by side, for a wave that doesn't fit its formation.</summary>
    private static EnemyFormationSlot[] SpreadEvenly(int count) =>
        [.. Enumerable.Range(0, count).Select(i => new EnemyFormationSlot(new((i - (count - 1) / 2f) * EvenSpread / SlotScale, 0, 0, 0)))];

    /// <summary>The width that an enemy can take up between its neighbours and the edges of the view, in units of the stage.</summary>
    private float RoomFor(EnemyFormationSlot[] slots, int index)
    {
        var (place, scale) = (slots[index].PositionAngle, Overlap * SlotScale * Container.Transform.WorldScale.X);
        // The view is wider where the enemies at the back are.
        var width = Screen.CanvasWidth * (1 + SlotScale * Container.Transform.WorldScale.Z * place.Z / StageData.EyeDistance);
        var room = Overlap * width - 2 * scale * MathF.Abs(place.X);
        foreach (var other in slots)
            if (other.PositionAngle.Z == place.Z && other.PositionAngle.X != place.X)
                room = MathF.Min(room, scale * MathF.Abs(other.PositionAngle.X - place.X));
        return slots.Length > CrowdedFrom ? room * CrowdedSize : room;
    }

    private void StartEntrance(BattleWave wave, BattleEnemyView view, float delay)
    {
        if (view.AnimatorView.Live()?.Animator is not { } animator) return;
        if (!_enemyLandingMonitor.TryGetValue(wave, out var landed)) _enemyLandingMonitor[wave] = landed = [];
        landed[animator] = false;
        animator.SetBool("boss", wave.WaveType == MissionWaveType.Boss);
        if (animator.GetBehaviour<MonsterIntroState>() is { } intro) (intro.Delay, intro.SkipIntro) = (delay, view.SkipIntro);
        if (animator.GetBehaviour<EnemyLandedWaitState>() is { } wait) wait.BattleView = this;
        if (animator.GetBehaviour<EnemySkipIntroState>() is { } skip) skip.BattleView = this;
        if (animator.GetBehaviour<EnemyFocusState>() is { } focus) (focus.BattleView, focus.EnemyView) = (this, view);
        animator.SetBool("ondeck", true);
    }

    private IEnumerator WaitUntilIdle(BattleEnemy enemy)
    {
        while (enemy.CurrentHealthPoints > 0 && FindView(enemy)?.AnimatorView.Live() is { Alive: true, Animator: { } animator } && !IsIdle(animator))
            yield return null;

        static bool IsIdle(Animator animator)
        {
            for (var layer = 0; animator.State(layer) is { } state; layer++)
                if (state.Tag != IdleTag) return false;
            return true;
        }
    }

    private IEnumerator ZoomTo(float to, Ease ease)
    {
        var time = HackZoom ? ZoomTime : (float)ConfigManager.Data.Settings.GuildWarZoomTime;
        yield return this.Count(Zoom, to, time, zoom => Zoom = zoom, ease);
    }
}
