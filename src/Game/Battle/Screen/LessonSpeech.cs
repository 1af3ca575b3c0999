using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The speech panel of the tutorial. It slides in from above the page, and out again, also while the battle is paused.</summary>
public sealed class LessonSpeech : Component
{
    private const float InTime = 0.25f, OutTime = 0.15f;

    /// <summary>The distance to the hidden position above the page, in units.</summary>
    private const float HiddenDistance = 100;

    private Vector2 _home;
    private float _shown;
    private Tween? _slide;
    private LocalizedString? _said;

    [Set] public required Label Words { get; init; }

    /// <param name="words">Null hides the panel.</param>
    public void Say(LocalizedString? words)
    {
        if (words == _said) return;
        _said = words;
        if (words is not null)
        {
            Words.Text = $"{words}";
            Object.Active = true;
        }
        _slide?.Cancel();
        _slide = words is not null
            ? this.Count(_shown, 1, InTime, Show, Ease.BackOut, unscaled: true)
            : this.Count(_shown, 0, OutTime, Show, Ease.In, then: () => Object.Active = false, unscaled: true);
    }

    protected override void OnCreated()
    {
        _home = Object.Rect.AnchoredPosition;
        Show(0);
    }

    private void Show(float part)
    {
        _shown = part;
        Object.Rect.AnchoredPosition = _home + new Vector2(0, (1 - part) * HiddenDistance);
    }
}
