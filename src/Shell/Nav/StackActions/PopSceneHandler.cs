using Vantorial.Engine;

namespace QV;

/// <summary>Back to the screen before.</summary>
public sealed class PopSceneHandler : StackActionHandler
{
    protected override void OnClick(PointerEvent data) => SceneManager.Instance.PopScene();
}
