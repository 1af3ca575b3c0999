using Vantorial.Engine;

namespace QV;

/// <summary>
/// Fades a colour of the drawable beside it. Components that compute their own colours are called instead.
/// </summary>
public sealed class FadeMaterial : ProgressFade
{
    private MaterialColor _color;
    private Color _startColor;
    private IBaseIntensity? _shaded;

    /// <summary>The colour to fade: the drawable's own or one of its material's.</summary>
    [Set] public string ColorName { get; set; } = MaterialColor.Own;

    /// <summary>Values above 1 are brighter than the initial colour.</summary>
    public void SetProgress(float p) => Progress = p;

    protected override void OnFirstFrame()
    {
        _shaded = Object.Get<IBaseIntensity>();
        if (_shaded is null)
        {
            _color = new(Object.Need<Drawable>(), ColorName);
            if (!_color.Exists)
            {
                Destroy();
                return;
            }
            _startColor = _color.Value;
        }
        Update();
    }

    protected override void Apply()
    {
        switch (_shaded, Alpha, Luminance)
        {
            case (null, _, _): _color.Value = Faded(_startColor); break;
            case ({ } material, true, true): material.SetBaseIntensityAndAlpha(Progress, Progress); break;
            case ({ } material, true, false): material.SetBaseIntensityAlpha(Progress); break;
            case ({ } material, false, true): material.SetBaseIntensity(Progress); break;
        }
    }
}
