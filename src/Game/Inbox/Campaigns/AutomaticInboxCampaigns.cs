namespace QV;

/// <summary>
/// Presents campaigns that the player has just received, one after another, but not during a battle or its results. The server
/// learns of each when its turn comes, so that those behind it are presented later if the game ends.
/// </summary>
public sealed class AutomaticInboxCampaigns : AutomaticModal
{
    /// <summary>Presented already. The server has not confirmed all of them yet.</summary>
    private readonly HashSet<string> _shown = [];

    public override ModalOrder Order => ModalOrder.InboxCampaigns;
    public override ModalMoment Moments => ModalMoment.BeforeScreen | ModalMoment.Dismissed;

    public override bool IsDue(SceneModel screen, IReadOnlyList<SceneRecord> modals)
    {
        var waiting = ProfileManager.Player.InboxCampaignsToShow ?? [];
        _shown.IntersectWith(waiting);
        return waiting.Exists(id => !_shown.Contains(id)) && AllowsRewards(screen)
            && !modals.Any(static modal => modal.Model is InboxCampaignRedeemModalModel { RemoveFromStack: false });
    }

    public override IEnumerable<SceneModel> Create(SceneModel screen) =>
        [new InboxCampaignRedeemModalModel(ProfileManager.Player.InboxCampaignsToShow!.First(_shown.Add))];
}
