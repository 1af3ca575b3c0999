namespace QV;

/// <summary>Opens the player's crates, but not during a battle or its results.</summary>
public sealed class AutomaticCrates : AutomaticModal
{
    public override ModalOrder Order => ModalOrder.Crates;
    public override ModalMoment Moments => ModalMoment.BeforeScreen | ModalMoment.Dismissed;

    /// <summary>The server opens only crates that the release knows.</summary>
    public override bool IsDue(SceneModel screen, IReadOnlyList<SceneRecord> modals) =>
        ProfileManager.Player.Crates?.Any(static crate => crate.Value > 0 && ConfigManager.Data.Crates.ContainsKey(crate.Key)) == true
        && AllowsRewards(screen) && !modals.Any(static modal => modal.Model is CrateRedeemModalModel { RemoveFromStack: false });

    public override IEnumerable<SceneModel> Create(SceneModel screen) => [new CrateRedeemModalModel()];
}
