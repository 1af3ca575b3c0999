using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The heads-up display of a battle: announces each wave above a small permanent counter, and contains the displays of the
/// enemies and the target of flying drops.
/// </summary>
public sealed class BattleHUDView : Component, IBattleControllerObserver, IStaticLocalizer
{
    private static readonly LocalizedString BATTLE_HUD_PRE_WAVE_FORMAT = LocalizedString.Create("BATTLE_HUD_PRE_WAVE_FORMAT", "GET READY!");
    private static readonly LocalizedString BATTLE_HUD_WAVE_FORMAT = LocalizedString.Create("BATTLE_HUD_WAVE_FORMAT", "Wave {0}/{1}");
    private static readonly LocalizedString BATTLE_HUD_FINAL_WAVE = LocalizedString.Create("BATTLE_HUD_FINAL_WAVE", "Final Wave\n<size=+19>BOSS BATTLE</size>");

    /// <summary>The duration of counting up the gold, in seconds.</summary>
    private const float LootTime = 1;

    /// <summary>Enemies whose gold is already counted, so that drops collected by a tap are not counted again at the end of the wave.</summary>
    private readonly HashSet<BattleEnemy> _collected = [];

    private Routine? _announcement;
    private Tween? _lootCount;
    private int _waveTotal;
    private long _loot;
    private float _shownLoot;

    // The announcement of a wave, in seconds.
    [Set] public float WaveCountDelay { get; init; } = 0.2f;
    [Set] public float WaveCountFadeDuration { get; init; } = 0.6f;
    [Set] public float WaveCountVisibleDuration { get; init; } = 5;

    /// <summary>The displays of enemies stay within this rectangle.</summary>
    [Set] public required SceneObject EnemyHud { get; init; }

    /// <summary>The place for the display of a boss.</summary>
    [Set] public required SceneObject BossHud { get; init; }

    /// <summary>The parent of hit effects and damage numbers.</summary>
    [Set] public required SceneObject Numbers { get; init; }

    /// <summary>The names of mission and region. They share the place of the announcements, so the first one waits until they are gone.</summary>
    [Set] public Group? Names { get; init; }

    /// <summary>Darkens the stage around a boss that enters.</summary>
    [Set] public Drawable? Spotlight { get; init; }

    /// <summary>Shows heroes who cast an attack.</summary>
    [Set] public SkillCutIn? CutIn { get; init; }

    [Set] public required Label WaveTitleText { get; init; }
    [Set] public required Label WaveHUDText { get; init; }

    /// <summary>The counter with its background.</summary>
    [Set] public required Group WaveHUD { get; init; }

    /// <summary>The target of flying drops.</summary>
    [Set] public required Drawable SharedDropImage { get; init; }

    /// <summary>The gold that enemies have dropped.</summary>
    [Set] public required Label LootText { get; init; }

    /// <summary>The parent of icons for the whole battle.</summary>
    [Set] public SceneObject? StatusIconContainer { get; set; }

    [Set] public EnemyFocusPanel? FocusPanel { get; set; }
    [Set] public StatusInfoBox? StatusInfo { get; set; }

    /// <summary>The display of a raid boss.</summary>
    [Set] public EnemyHudView? RaidBossHud { get; set; }

    /// <summary>In pixels of the window, Y up.</summary>
    public Vector2 DropAnchorOnScreen => World.Renderer.ToScreen(SharedDropImage.Rect, SharedDropImage.Rect.Box.Center);

    /// <summary>Converts a point of the window, in pixels with Y up, to a position among the damage numbers.</summary>
    public Vector2 PlaceOf(Vector2 screen) => World.Renderer.TryToLocal(Numbers.Rect, screen, out var place) ? place : Vector2.Zero;

    public IEnumerator? StartBattle(Battle battle)
    {
        _waveTotal = battle.Waves.Max(wave => wave.WaveNumber);
        WaveHUDText.Text = battle.FirstWaveNumber < 1 ? $"{BATTLE_HUD_PRE_WAVE_FORMAT}" : BATTLE_HUD_WAVE_FORMAT.Format(battle.FirstWaveNumber, _waveTotal);
        return null;
    }

    /// <summary>Announces the wave in the background. A new announcement replaces one that is still visible.</summary>
    public IEnumerator? NextWave(BattleWave wave)
    {
        _announcement?.Stop();
        _announcement = StartRoutine(UpdateWaveCountText(wave.WaveNumber, wave.WaveType));
        return null;
    }

    /// <summary>Counts up the wave's gold while the drops fly.</summary>
    public IEnumerator? CollectAllEnemyDrops(BattleWave wave)
    {
        LerpDropCount(_loot + wave.Enemies.Where(_collected.Add).Sum(GoldOf));
        return null;
    }

    /// <summary>Counts up the gold of a drop that the player has tapped.</summary>
    public IEnumerator? CollectEnemyDrop(BattleWave wave, BattleEnemy enemy)
    {
        if (_collected.Add(enemy)) LerpDropCount(_loot + GoldOf(enemy));
        return null;
    }

    /// <summary>
    /// Arranges the displays of the enemies below the stage, from the left. If they are few and not too close together, each stays below
    /// its enemy.
    /// </summary>
    public static void ArrangeEnemyHud(IEnumerable<BattleEnemyView> enemies)
    {
        var shown = enemies.Where(static enemy => enemy.EnemyHudView.Live() is { IsFixed: false, StaticBar: false })
            .OrderBy(static enemy => enemy.Transform.Position.X).ToList();
        var isCrowded = shown.Count > EnemyHudView.MostAtFullWidth
            || shown.Zip(shown.Skip(1)).Any(static pair => pair.Second.Transform.Position.X - pair.First.Transform.Position.X < EnemyHudView.LeastDistance);
        for (var i = 0; i < shown.Count; i++) shown[i].EnemyHudView!.TakeColumn(i, shown.Count, isCrowded);
    }

    public void AddSkillStatusIcon(SceneObject icon)
    {
        if (StatusIconContainer.IsAlive()) icon.SetParent(StatusIconContainer);
    }

    private static long GoldOf(BattleEnemy enemy) => enemy.WaveEnemy?.GetDropCurrencyAmount(ConfigManager.Data.Settings.GoldCurrencyId) ?? 0;

    /// <summary>Counts to the new amount. Replaces a count that is still running.</summary>
    private void LerpDropCount(long targetAmount)
    {
        _lootCount?.Cancel();
        _lootCount = this.Count(_shownLoot, targetAmount, LootTime, Show);
        _loot = targetAmount;

        void Show(float amount)
        {
            _shownLoot = amount;
            LootText.Text = Util.Format("{0:N0}", (long)amount);
        }
    }

    protected override void OnCreated() => WaveTitleText.Object.Active = false;

    private IEnumerator UpdateWaveCountText(int curCount, MissionWaveType waveType)
    {
        var counter = BATTLE_HUD_WAVE_FORMAT.Format(curCount, _waveTotal);
        if (curCount < 1)
        {
            WaveHUDText.Text = $"{BATTLE_HUD_PRE_WAVE_FORMAT}";
            WaveTitleText.Object.Active = false;
            yield break;
        }
        WaveTitleText.Text = waveType == MissionWaveType.Boss ? $"{BATTLE_HUD_FINAL_WAVE}" : counter;
        WaveTitleText.Color = WaveTitleText.Color.WithAlpha(0);
        while (Names.Live() is { Opacity: > 0 }) yield return null;
        WaveTitleText.Object.Active = true;
        yield return Wait.Seconds(WaveCountDelay);
        WaveHUD.FadeTo(0, WaveCountFadeDuration, Ease.InOut);
        yield return WaveTitleText.FadeTo(1, WaveCountFadeDuration, Ease.InOut);
        WaveHUDText.Text = counter;
        yield return Wait.Seconds(WaveCountVisibleDuration);
        WaveHUD.FadeTo(1, WaveCountFadeDuration, Ease.InOut);
        yield return WaveTitleText.FadeTo(0, WaveCountFadeDuration, Ease.InOut);
        WaveTitleText.Object.Active = false;
    }
}
