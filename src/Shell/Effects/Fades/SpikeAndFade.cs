using Vantorial.Engine;

namespace QV;

/// <summary>Lets what is painted beside it flash up once, and then takes itself away.</summary>
public sealed class SpikeAndFade : Component, IUpdate
{
    private MaterialColor _color;
    private Color _baseColor, _spikeColor;
    private float _current;
    private bool _fadingIn = true;

    [Set] public string MaterialColorProperty { get; set; } = MaterialColor.Own;

    /// <summary>The opacity at its height.</summary>
    [Set] public float Max { get; set; } = 0.9f;

    /// <summary>In seconds, like the way back.</summary>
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
