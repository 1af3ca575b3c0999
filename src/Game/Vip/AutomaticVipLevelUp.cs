namespace QV;

public sealed class AutomaticVipLevelUp : AutomaticModal
{
    public override ModalOrder Order => ModalOrder.VipLevel;
    public override ModalMoment Moments => ModalMoment.Arrived | ModalMoment.Closed;

    public override bool IsDue(SceneModel screen, IReadOnlyList<SceneRecord> modals) => VipManager.ShouldShowLevelUpModal(screen, modals);

    public override IEnumerable<SceneModel> Create(SceneModel screen) => [VipInfoModalModel.CreateLevelUpModel()];
}
