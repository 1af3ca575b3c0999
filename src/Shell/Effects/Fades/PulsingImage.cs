using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Fades the image beside it in and out until it is stopped.</summary>
public sealed class PulsingImage : Component
{
    private Routine? _task;
    private float _pulseDuration;

    public Image Image { get; private set; } = null!;

    /// <summary>If the image is hidden, the pulse starts when it is shown.</summary>
    /// <param name="pulseDuration">The length of one cycle in seconds.</param>
    public void StartPulse(float pulseDuration)
    {
        if (pulseDuration <= 0) return;
        _task?.Stop();
        _pulseDuration = pulseDuration;
        if (Object.ActiveInTree) _task = StartRoutine(Pulse(pulseDuration));
    }

    /// <summary>The image keeps its current opacity.</summary>
    public void StopPulse()
    {
        _task?.Stop();
        _pulseDuration = 0;
    }

    protected override void OnCreated() => Image = Object.Need<Image>();

    /// <summary>Routines end when the object is hidden, so the pulse restarts here.</summary>
    protected override void OnEnabled() => StartPulse(_pulseDuration);

    private IEnumerator Pulse(float duration)
    {
        var color = Image.Color;
        for (var progress = Clock.Delta; ; progress += Clock.Delta)
        {
            if (progress > duration) progress %= duration;
            Image.Color = color.WithAlpha(MathF.Sin(progress / duration * MathF.PI));
            yield return null;
        }
    }
}
