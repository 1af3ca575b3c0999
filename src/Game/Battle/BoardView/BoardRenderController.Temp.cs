using Vantorial.Engine;
namespace QV;
public sealed partial class BoardRenderController
{
    public void StoredTouchDown(SceneObject icon) { }
    public void StoredTouchUp(SceneObject? icon) { }
}
