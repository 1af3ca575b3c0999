using Vantorial.Engine;

namespace QV;

/// <summary>Fades the group beside it with everything below it.</summary>
public sealed class FadeCanvasGroup : Component
{
    public void SetProgress(float p) => Object.Need<Group>().Opacity = Math.Clamp(p, 0, 1);
}
