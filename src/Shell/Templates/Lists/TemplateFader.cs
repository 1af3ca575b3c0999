using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The base of elements that show several objects in turn. The sequence continues when it is set up or enabled again.
/// </summary>
public abstract class TemplateFader : TemplateAssetElement, ITemplateAssetElementRecycler
{
    private Routine? _doAnimationTask;
    private bool _isSetUp;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _isSetUp = true;
        Begin();
    }

    public void Recycle()
    {
        _isSetUp = false;
        _doAnimationTask?.Stop();
    }

    protected override void OnEnabled() => Begin();

    protected abstract IEnumerator DoAnimation();

    /// <summary>If it is interrupted, the fade is completed immediately.</summary>
    protected IEnumerator FadeInItem(Group fadeOutCanvas, Group fadeInCanvas, float duration)
    {
        try
        {
            for (var start = Clock.Time; Clock.Time - start < duration;)
            {
                var part = PennerEasingFunctions.QuadEaseInOut((float)(Clock.Time - start) / duration, 0, 1, 1);
                (fadeOutCanvas.Opacity, fadeInCanvas.Opacity) = (1 - part, part);
                yield return null;
            }
        }
        finally { (fadeOutCanvas.Opacity, fadeInCanvas.Opacity) = (0, 1); }
    }

    /// <summary>Returns the first index from the start that can be shown, and wraps around.</summary>
    /// <returns>-1 if there is none.</returns>
    protected static int NextIndex<T>(int start, T[] all, Predicate<T> canBeShown)
    {
        for (var i = 0; i < all.Length; i++)
            if (canBeShown(all[(start + i) % all.Length])) return (start + i) % all.Length;
        return -1;
    }

    private void Begin()
    {
        _doAnimationTask?.Stop();
        if (_isSetUp && IsRunning) _doAnimationTask = StartRoutineFast(DoAnimation());
    }
}
