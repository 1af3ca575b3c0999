using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows an enemy's name, health and turns until its attack below it. It follows the enemy on the screen, but
/// never leaves its area.
/// </summary>
public sealed class EnemyHudView : Component, ILateUpdate
{
    /// <summary>Seconds for which lost health stays visible, and in which it disappears.</summary>
    private const float LossStays = 0.4f, LossGoes = 0.25f;

    /// <summary>The change of opacity per second.</summary>
    private const float FadeSpeed = 2;

    /// <summary>Units below the feet, for enemies in the back and in the front row.</summary>
    private const float BackOffset = 10, FrontOffset = 24;

    /// <summary>Seconds in which the turns of several enemies make only one sound.</summary>
    private const float TurnSoundSolo = 0.25f;

    /// <summary>The number of displays that have their full width.</summary>
    public const int MostAtFullWidth = 3;

    /// <summary>The distance between two enemies, in units of the stage, below which their displays would overlap.</summary>
    public const float LeastDistance = 90;

    /// <summary>The distance between displays in columns, and the width below which they get smaller as a whole.</summary>
    private const float ColumnGap = 8, LeastWidth = 76;

    private float _fullWidth;
    private Tween? _loss;
    private Vector2 _screenPos = new(float.NaN);
    private Vector3 _lastEnemyViewPosition;
    private BattleEnemyView? _battleEnemyView;
    private BattleEnemy _enemy = null!;
    private Camera _battleCamera = null!;
    private float _criticalFade, _targetAlpha, _yoffset, _selectWidth;

    /// <summary>The centre and width of the part of the area that belongs to this enemy, in fractions of its width. Null if there is room for all.</summary>
    private (float Center, float Width)? _column;

    private double _selectCycle;
    private bool _critical, _killOnAlphaZero;
    private string _hpFormat = "", _displayFormat = "";
    private int _turns = int.MaxValue;

    /// <summary>Whether the display has a fixed position, as for bosses.</summary>
    [Set] public bool IsFixed { get; init; }

    /// <summary>Whether the display has a fixed position and never fades, as for raid bosses.</summary>
    [Set] public bool StaticBar { get; init; }

    /// <summary>The row of status icons, which is shorter if there are many enemies.</summary>
    [Set] public StatusIconRow? StatusIcons { get; init; }

    /// <summary>The minimum health for which a number is shown.</summary>
    [Set] public int HideNumberBelow { get; init; } = 1;

    /// <summary>The fraction of the health below which the bar turns red and pulses.</summary>
    [Set] public float CriticalBelow { get; init; } = 0.25f;

    /// <summary>Pulses per second.</summary>
    [Set] public float CriticalFadeFrequency { get; init; } = 1;

    /// <summary>The maximum opacity of the bar while it pulses.</summary>
    [Set] public float CriticalFadeAmount { get; init; } = 1;

    [Set] public required Group OpacityGroup { get; init; }
    [Set] public required SceneObject StatusIconContainer { get; init; }

    /// <summary>Shows the enemy's affinity.</summary>
    [Set] public required Image Affinity { get; init; }

    [Set] public required HudBar Health { get; init; }
    [Set] public required Image BarFillImage { get; init; }

    /// <summary>The picture of the bar while the health is critical.</summary>
    [Set] public required Picture CriticalFill { get; init; }

    /// <summary>The recently lost health, behind the health bar.</summary>
    [Set] public HudBar? Loss { get; set; }

    /// <summary>Its text in the scene is the format of the number.</summary>
    [Set] public Label? HpRichLabel { get; set; }

    /// <summary>Its text in the scene is the format of name and level.</summary>
    [Set] public Label? NameRichLabel { get; set; }

    [Set] public required Label TurnRichLabel { get; init; }

    /// <summary>The background of the turns: the normal one, and that for the last turn.</summary>
    [Set] public required Image Pennant { get; init; }
    [Set] public required Picture Calm { get; init; }
    [Set] public required Picture Alarm { get; init; }

    /// <summary>Plays when the number of turns changes.</summary>
    [Set] public SoundClip? TurnSound { get; init; }

    /// <summary>Marks the player's target.</summary>
    [Set] public SceneObject? SelectedIndicator { get; set; }

    /// <summary>Seconds in which the mark appears, and in which it gets narrow and wide again; by how much, in units.</summary>
    [Set] public float SelectFade { get; init; } = 0.2f;
    [Set] public float SelectPeriod { get; init; } = 1.5f;
    [Set] public float SelectSqueeze { get; init; } = 4;

    /// <summary>Margin kept within the area.</summary>
    [Set] public float Padding { get; init; } = 3;

    /// <summary>In pixels of the window, Y up.</summary>
    public Vector2 PlaceOnScreen => World.Renderer.ToScreen(Rect, Rect.Box.Center);

    /// <param name="depthOffset">Where it stands in its formation: 0 in the front row, more behind it.</param>
    public void Setup(BattleEnemyView battleEnemyView, Camera battleCamera, float depthOffset)
    {
        (_battleEnemyView, _enemy, _battleCamera) = (battleEnemyView, battleEnemyView.Enemy, battleCamera);
        _yoffset = depthOffset > 0 ? BackOffset : FrontOffset;
        Affinity.Picture = World.Service<Assets>().Get<Picture>(ConfigManager.Data.Affinities[_enemy.AffinityId].IconAsset!.GetAssetPath());
        if (NameRichLabel.Live() is { } name)
        {
            // Only simulated enemies have their own name.
            var display = _enemy.Enemy.Display is { Length: > 0 } own ? own : $"{_enemy.Enemy.ConfigHero.Display}";
            name.Object.Active = display != "";
            var level = Util.Format("{0:N0}", _enemy.Level + 1);
            // The displays of raid bosses use the names of their symbols.
            name.Text = _displayFormat.Inject(new Dictionary<string, string>
            {
                ["level"] = level, ["display"] = display, ["rb.level"] = level, ["rb.display"] = display,
            });
        }
        UpdateHealth();
        UpdateTurnLabel();
        if (!StaticBar && !IsFixed) Reposition();
    }

    /// <summary>Fades in, unless the enemy has died.</summary>
    public void Show()
    {
        if (!_killOnAlphaZero) _targetAlpha = 1;
    }

    /// <summary>Makes room for the displays of all enemies.</summary>
    /// <param name="index">The place in the row, from the left.</param>
    /// <param name="count">The number of displays.</param>
    /// <param name="isCrowded">Whether the displays stand side by side. Otherwise they follow their enemies.</param>
    public void TakeColumn(int index, int count, bool isCrowded)
    {
        _column = isCrowded ? ((index + 0.5f) / count, 1f / count) : null;
        if (StatusIcons.Live() is { } icons) icons.MostIcons = count > MostAtFullWidth ? 1 : StatusIconRow.UsualIcons;
        _screenPos = new(float.NaN);
    }

    /// <summary>Fades out, and removes the display.</summary>
    public void Hide() => (_targetAlpha, _killOnAlphaZero) = (0, true);

    public void UpdateHealth()
    {
        var part = _enemy.MaxHealthPoints > 0 ? (float)(_enemy.CurrentHealthPoints / _enemy.MaxHealthPoints) : 0;
        var critical = part > 0 && part < CriticalBelow;
        if (critical != _critical)
        {
            (_critical, _criticalFade) = (critical, 0);
            BarFillImage.OverridePicture = critical ? CriticalFill : null;
            if (!critical)
            {
                BarFillImage.Color = Color.White;
                Loss.Live()?.BarFill.Active = true;
            }
        }
        Health.Show(part);
        if (Loss.Live() is { } loss && part != loss.Progress)
        {
            _loss?.Cancel();
            _loss = part < loss.Progress ? this.Count(loss.Progress, part, LossGoes, loss.SetProgress, Ease.InOut, delay: LossStays) : null;
            if (_loss is null) loss.Show(part);
        }
        if (HpRichLabel.Live() is { } number)
            number.Text = _enemy.CurrentHealthPoints < HideNumberBelow ? "" : Util.Format(_hpFormat, _enemy.CurrentHealthPoints);
    }

    public void UpdateTurnLabel()
    {
        var turns = _enemy.TurnsUntilAttack;
        if (turns == _turns) return;
        var first = _turns == int.MaxValue;
        _turns = turns;
        TurnRichLabel.Text = Util.Format("{0}", turns);
        Pennant.Picture = turns > 1 ? Calm : Alarm;
        if (first) return;
        AudioManager.Instance.PlayOneShot(TurnSound, solo: TurnSoundSolo);
        Pennant.Transform.LocalScale = new(1.25f);
        Pennant.Transform.ScaleTo(1, 0.25f, Ease.BackOut);
    }

    public void AddSkillStatusIcon(SceneObject icon) => icon.SetParent(StatusIconContainer);

    public void LateUpdate()
    {
        if (_critical) Pulse();
        if (StaticBar) return;
        if (!_battleEnemyView.IsAlive()) _targetAlpha = 0;
        else ShowSelection(_enemy.IsSelected);
        var change = FadeSpeed * Clock.Delta;
        OpacityGroup.Opacity += Math.Clamp(_targetAlpha - OpacityGroup.Opacity, -change, change);
        if (_killOnAlphaZero && OpacityGroup.Opacity == 0) Object.Destroy();
        else if (!IsFixed) Reposition();
    }

    protected override void OnCreated()
    {
        _fullWidth = Rect.Width;
        if (!StaticBar) OpacityGroup.Opacity = 0;
        _hpFormat = HpRichLabel.Live()?.SceneText ?? "";
        _displayFormat = NameRichLabel.Live() is { } name ? $"{LocalizedString.CreateString(name.SceneText)}" : "";
        if (SelectedIndicator.Live() is not { } mark) return;
        _selectWidth = mark.Rect.Size.X;
        mark.Active = false;
    }

    private void Pulse()
    {
        _criticalFade += Clock.Delta * CriticalFadeFrequency;
        var part = 2 * (_criticalFade % 1) - 1;
        var opacity = part >= 0 ? PennerEasingFunctions.CubicEaseIn(1 - part, 0, 1, 1) : PennerEasingFunctions.CubicEaseOut(part + 1, 0, 1, 1);
        BarFillImage.Color = Color.White.WithAlpha(opacity * CriticalFadeAmount);
        // Otherwise the bar would turn pale instead of dark.
        if (Loss.Live() is { } loss) loss.BarFill.Active = loss.Progress > Health.Progress;
    }

    private void ShowSelection(bool selected)
    {
        if (SelectedIndicator.Live() is not { } mark) return;
        if (selected && !mark.Active) _selectCycle = Clock.Time;
        if (mark.Active != selected) mark.Active = selected;
        if (!selected) return;
        var time = (float)(Clock.Time - _selectCycle);
        mark.Need<Drawable>().Color = Color.White.WithAlpha(PennerEasingFunctions.CircEaseIn(Math.Clamp(time / SelectFade, 0, 1), 0, 1, 1));
        mark.Rect.SetSize(Axis.Horizontal, _selectWidth + MathF.Cos(MathF.Tau * time / SelectPeriod) * SelectSqueeze);
    }

    /// <summary>Moves to the enemy's feet on the screen, within the limits of the area.</summary>
    private void Reposition()
    {
        if (_battleEnemyView.IsAlive()) _lastEnemyViewPosition = _battleEnemyView.Transform.Position;
        var target = _battleCamera.WorldToScreen(_lastEnemyViewPosition).XY() - new Vector2(0, _yoffset * World.Screen.Scale);
        if (Vector2.DistanceSquared(_screenPos, target) < 1) return;
        _screenPos = target;
        var container = Object.Parent!.Rect;
        if (!World.Renderer.TryToLocal(container, target, out var place)) return;
        var area = container.Box;
        if (_column is { } column)
        {
            place = new(float.Lerp(area.Left, area.Right, column.Center), area.Bottom);
            var width = area.Width * column.Width - ColumnGap;
            Rect.SetSize(Axis.Horizontal, Math.Clamp(width, LeastWidth, _fullWidth));
            Rect.LocalScale = new(MathF.Min(1, width / LeastWidth));
        }
        else
        {
            Rect.SetSize(Axis.Horizontal, _fullWidth);
            Rect.LocalScale = new(1);
        }
        var (box, scale) = (Rect.Box, Rect.LocalScale.X);
        Rect.LocalPosition = new(
            Between(place.X, area.Left + Padding - box.Left * scale, area.Right - Padding - box.Right * scale),
            Between(place.Y, area.Bottom - box.Bottom * scale, area.Top - box.Top * scale), 0);

        static float Between(float value, float low, float high) => low > high ? (low + high) / 2 : Math.Clamp(value, low, high);
    }
}
