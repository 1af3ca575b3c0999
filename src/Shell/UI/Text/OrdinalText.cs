using System.Collections;
using System.Globalization;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A multiplier such as "2.5x" that appears, stays for a moment and fades. After "Kill" it fades faster and returns
/// to its pool.
/// </summary>
public sealed class OrdinalText : PoolableObject
{
    private Label _textLabel = null!;
    private Color _baseOutline;
    private Vector3 _baseScale;
    private Routine? _show;
    private float _current = -1;
    private bool _alive = true;

    [Set] public float AnimateInTime { get; set; } = 0.25f;
    [Set] public float LingerTime { get; set; } = 1.25f;
    [Set] public float KillLingerTime { get; set; } = 0.25f;
    [Set] public float StartScale { get; set; } = 0.5f;
    [Set] public float AnimateOutTime { get; set; } = 1;
    [Set] public float KillOutTime { get; set; } = 0.2f;
    [Set] public float EndScale { get; set; } = 0.75f;

    public void SetOrdinal(float newordinal)
    {
        if (newordinal == _current) return;
        _current = newordinal;
        var tenths = MathF.Round(newordinal * 10, MidpointRounding.ToEven) / 10;
        _textLabel.Text = tenths.ToString("N1", CultureInfo.CurrentCulture) + "x";
        if (_show is null) _baseScale = Transform.LocalScale;
        _show?.Stop();
        _show = StartRoutine(Show());
    }

    public void Kill() => _alive = false;

    /// <summary>The outline takes the hue of the colour and keeps its own saturation and lightness.</summary>
    public void SetColor(Color newcolor) => _textLabel.OutlineColor = _baseOutline.HueShift(newcolor);

    public override void ResetForPool()
    {
        _show?.Stop();
        (_show, _current, _alive) = (null, -1, true);
        _textLabel.OutlineColor = _baseOutline;
        Transform.LocalScale = _baseScale;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _textLabel = Object.Need<Label>();
        _baseOutline = _textLabel.OutlineColor;
        _baseScale = Transform.LocalScale;
    }

    private IEnumerator Show()
    {
        for (var start = Clock.Time; Clock.Time - start < AnimateInTime;)
        {
            Look(Ease.BackIn.At((float)(Clock.Time - start) / AnimateInTime), StartScale);
            yield return null;
        }
        Look(1, StartScale);

        for (var end = Clock.Time + LingerTime; _alive && Clock.Time < end;) yield return null;
        if (!_alive) yield return Wait.Seconds(KillLingerTime);

        var length = _alive ? AnimateOutTime : KillOutTime;
        for (var end = Clock.Time + length; Clock.Time < end;)
        {
            Look(Ease.BackOut.At((float)(end - Clock.Time) / length), EndScale);
            yield return null;
        }
        Look(0, EndScale);
        while (_alive) yield return null;
        Destroy();
    }

    private void Look(float part, float smallest)
    {
        Transform.LocalScale = _baseScale * Util.Lerp(smallest, 1, part);
        _textLabel.Color = _textLabel.Color.WithAlpha(part);
    }
}
