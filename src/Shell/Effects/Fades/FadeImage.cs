using Vantorial.Engine;

namespace QV;

/// <summary>Fades the image beside it.</summary>
public sealed class FadeImage : ProgressFade
{
    private Image _img = null!;
    private Color _startColor;

    protected override void OnFirstFrame()
    {
        _img = Object.Need<Image>();
        _startColor = _img.Color;
        Update();
    }

    protected override void Apply() => _img.Color = Faded(_startColor);
}
