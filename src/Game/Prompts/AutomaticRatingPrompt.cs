namespace QV;

/// <summary>Asks for a rating when no other modal is due.</summary>
public sealed class AutomaticRatingPrompt : AutomaticModal
{
    public override ModalOrder Order => ModalOrder.Rating;
    public override ModalMoment Moments => ModalMoment.Arrived | ModalMoment.Dismissed;

    public override bool IsDue(SceneModel screen, IReadOnlyList<SceneRecord> modals) =>
        modals.All(record => record.Model.RemoveFromStack) && UserPromptUtils.Instance.FindRatingPrompt(screen) is not null;

    public override IEnumerable<SceneModel> Create(SceneModel screen) =>
        UserPromptUtils.Instance.ReviewOpensDirectly() ? [] : [UserPromptUtils.Instance.FindRatingPrompt(screen)!];
}
