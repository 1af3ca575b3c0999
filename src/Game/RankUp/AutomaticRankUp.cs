namespace QV;

public sealed class AutomaticRankUp : AutomaticModal
{
    public override ModalOrder Order => ModalOrder.RankUp;
    public override ModalMoment Moments => ModalMoment.Appearing | ModalMoment.Closed | ModalMoment.XpGained;

    public override bool IsDue(SceneModel screen, IReadOnlyList<SceneRecord> modals) => PlayerRankUpModel.ShouldShowPlayerRankUpModal(screen, modals);

    public override IEnumerable<SceneModel> Create(SceneModel screen) => [PlayerRankUpModel.CreateRankUpModel()];
}
