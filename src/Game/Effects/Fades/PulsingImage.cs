using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Lets the image beside it come and go, until it is stopped.</summary>
public sealed class PulsingImage : Component
{
    private Routine? _task;

    public Image Image { get; private set; } = null!;

    /// <param name="pulseDuration">Seconds from one disappearance to the next.</param>
    public void StartPulse(float pulseDuration)
    {
        if (pulseDuration <= 0) return;
        _task?.Stop();
        _task = StartRoutine(Pulse(pulseDuration));
    }

    /// <summary>The image stays as it is now.</summary>
    public void StopPulse() => _task?.Stop();

    protected override void OnCreated() => Image = Object.Need<Image>();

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
