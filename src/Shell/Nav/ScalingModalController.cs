using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>A modal whose panel grows when it opens, and shrinks when it closes.</summary>
public abstract class ScalingModalController<T> : ModalController<T> where T : SceneModel
{
    private const float AnimateSeconds = 0.25f;

    protected abstract Transform ScaledPanel { get; }

    /// <summary>By default the panel grows a little beyond its size. One as wide as the page would lose its edges.</summary>
    protected virtual Ease Growth => Ease.BackOut;

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        yield return ScaledPanel.ScaleTo(1, AnimateSeconds, Growth, unscaled: true);
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        yield return ScaledPanel.ScaleTo(0, AnimateSeconds, Ease.In, unscaled: true);
    }

    protected override void OnCreated()
    {
        ScaledPanel.LocalScale = default;
        base.OnCreated();
    }
}
