namespace QV;

/// <summary>Opens when the server has converted duplicates, but not during a battle or its results.</summary>
public sealed class AutomaticAutoDust : AutomaticModal
{
    public override ModalOrder Order => ModalOrder.AutoDust;
    public override ModalMoment Moments => ModalMoment.BeforeScreen | ModalMoment.Dismissed;

    public override bool IsDue(SceneModel screen, IReadOnlyList<SceneRecord> modals) =>
        ProfileManager.Player.HasPendingAutoDustToShow && AllowsRewards(screen)
        && !modals.Any(static modal => modal.Model is AutoDustModalModel { RemoveFromStack: false });

    public override IEnumerable<SceneModel> Create(SceneModel screen)
    {
        ProfileManager.Player.HasPendingAutoDustToShow = false;
        return [new AutoDustModalModel()];
    }
}
