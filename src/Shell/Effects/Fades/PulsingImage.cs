using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Lets the image beside it come and go, until it is stopped.</summary>
public sealed class PulsingImage : Component
{
    private Routine? _task;
    private float _pulseDuration;

    public Image Image { get; private set; } = null!;

    /// <param name="pulseDuration">Seconds from one disappearance to the next.</param>
    public void StartPulse(float pulseDuration)
    {
        if (pulseDuration <= 0) return;
        _task?.Stop();
        _pulseDuration = pulseDuration;
        _task = StartRoutine(Pulse(pulseDuration));
    }

    /// <summary>The image stays as it is now.</summary>
    public void StopPulse()
    {
        _task?.Stop();
        _pulseDuration = 0;
    }

    protected override void OnCreated() => Image = Object.Need<Image>();

    /// <summary>Routines end when the object is hidden: it may have been hidden while nothing was to be seen.</summary>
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
