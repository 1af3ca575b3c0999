using QV.Config;

namespace QV;

/// <summary>Opens after a start if the game was closed during a battle, and tells the player what that has cost.</summary>
public sealed class AutomaticInterruptedBattle : AutomaticModal, IStaticLocalizer
{
    private static readonly LocalizedString INTERRUPTED_BATTLE_TITLE = LocalizedString.Create("INTERRUPTED_BATTLE_TITLE", "The show was interrupted");
    private static readonly LocalizedString INTERRUPTED_BATTLE_BODY = LocalizedString.Create("INTERRUPTED_BATTLE_BODY",
        "Your last battle ended when the game closed. You don't get this back: {0}");

    public override ModalOrder Order => ModalOrder.InterruptedBattle;
    public override ModalMoment Moments => ModalMoment.Arrived;

    public override bool IsDue(SceneModel screen, IReadOnlyList<SceneRecord> modals) => InterruptedBattle.LostPrice != "" && AllowsRewards(screen);

    public override IEnumerable<SceneModel> Create(SceneModel screen)
    {
        var price = InterruptedBattle.LostPrice;
        InterruptedBattle.End();
        return
        [
            AlertViewModalModel.OneChoice($"{INTERRUPTED_BATTLE_TITLE}", INTERRUPTED_BATTLE_BODY.Format(price),
                $"{LocalizedButtonStrings.OK_UPPERCASE}", static _ => ModalManager.Instance.PopModal()),
        ];
    }
}
