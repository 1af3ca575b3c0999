using Vantorial.Engine;

namespace QV;

/// <summary>Flashes the drawable beside it once, and then destroys itself.</summary>
public sealed class SpikeAndFade : Component, IUpdate
{
    private MaterialColor _color;
    private Color _baseColor, _spikeColor;
    private float _current;
    private bool _fadingIn = true;

    [Set] public string MaterialColorProperty { get; set; } = MaterialColor.Own;

    /// <summary>The peak opacity.</summary>
    [Set] public float Max { get; set; } = 0.9f;

    /// <summary>In seconds, like the fade-out.</summary>
    [Set] public float TimeIn { get; set; } = 0.1f;
    [Set] public float TimeOut { get; set; } = 0.3f;

    public void Update()
    {
        if (_fadingIn)
        {
            _current = MathF.Min(_current + Clock.Delta / TimeIn, 1);
            _fadingIn = _current < 1;
        }
        else _current = MathF.Max(_current - Clock.Delta / TimeOut, 0);
        _color.Value = Util.Lerp(_baseColor, _spikeColor, _current);
        if (!_fadingIn && _current == 0) Destroy();
    }

    protected override void OnFirstFrame()
    {
        _color = new(Object.Need<Drawable>(), MaterialColorProperty);
        _baseColor = _color.Value;
        _spikeColor = _baseColor.WithAlpha(Max);
    }
}
