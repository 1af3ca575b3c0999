namespace QV;

public sealed class DeleteAccountModalModel : SceneModel
{
    public override Scene Scene => Scene.DeleteAccountModal;
    public override bool IsModal => true;
}
