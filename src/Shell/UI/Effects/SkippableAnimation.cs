using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Steps of an animation in real time. When the player skips it, each step takes only a moment, including those under way.</summary>
public sealed class SkippableAnimation
{
    /// <summary>Seconds for each step of a skipped animation.</summary>
    public float SkippedSeconds { get; set; } = 0.05f;

    public bool IsSkipped { get; set; }

    private static double Now => World.Current.Clock.UnscaledTime;

    public IEnumerator Delay(float seconds)
    {
        for (var start = Now; !IsSkipped && Now - start < seconds;) yield return null;
    }

    /// <param name="show">Gets the elapsed part of the step, from 0 to 1.</param>
    public IEnumerator Run(float seconds, Action<float> show, float delay = 0)
    {
        if (delay > 0) yield return Delay(delay);
        for (var start = Now; ;)
        {
            var (elapsed, length) = ((float)(Now - start), IsSkipped ? SkippedSeconds : seconds);
            if (elapsed >= length) break;
            show(elapsed / length);
            yield return null;
        }
        show(1);
    }

    /// <summary>Hidden buttons don't react to taps.</summary>
    public IEnumerator Fade(Group group, float opacity, float seconds, float delay = 0)
    {
        var from = group.Opacity;
        yield return Run(seconds, part => group.Opacity = float.Lerp(from, opacity, part), delay);
        group.Interactable = opacity > 0;
    }

    public IEnumerator Scale(Transform transform, float scale, float seconds)
    {
        var from = transform.LocalScale.X;
        yield return Run(seconds, part => transform.LocalScale = new(float.Lerp(from, scale, part)));
    }
}
