namespace QV;

public sealed class AutomaticPopupMessages : AutomaticModal
{
    public override ModalOrder Order => ModalOrder.Messages;
    public override ModalMoment Moments => ModalMoment.Arrived;

    public override bool IsDue(SceneModel screen, IReadOnlyList<SceneRecord> modals) => Create(screen).Any();

    public override IEnumerable<SceneModel> Create(SceneModel screen) =>
        PopupMessagesManager.Instance.GetNextPopupMessages(new(screen)).Select(message => new PopupMessageModalModel(message.PopupMessageId));
}
