namespace QV;

public sealed class PopupMessagesFeature : Feature
{
    public override void SignedIn() => PopupMessagesManager.Instantiate();
    public override void Restarted() => PopupMessagesManager.Instance.Reset();
}
