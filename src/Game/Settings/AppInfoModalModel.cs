namespace QV;

public sealed class AppInfoModalModel : SceneModel
{
    public override Scene Scene => Scene.AppInfoModal;
    public override bool IsModal => true;
}
