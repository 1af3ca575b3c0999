using Vantorial.Engine;

namespace QV;

/// <summary>Returns to the previous screen.</summary>
public sealed class PopSceneHandler : StackActionHandler
{
    protected override void OnClick(PointerEvent data) => SceneManager.Instance.PopScene();
}
