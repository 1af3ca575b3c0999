namespace QV;

/// <summary>Presents campaigns that the player has just received, but not during a battle or its results.</summary>
public sealed class AutomaticInboxCampaigns : AutomaticModal
{
    /// <summary>Presented already. The server has not confirmed all of them yet.</summary>
    private readonly HashSet<string> _shown = [];

    public override ModalOrder Order => ModalOrder.InboxCampaigns;
    public override ModalMoment Moments => ModalMoment.BeforeScreen | ModalMoment.Dismissed;

    public override bool IsDue(SceneModel screen, IReadOnlyList<SceneRecord> modals)
    {
        var waiting = ProfileManager.Player!.InboxCampaignsToShow ?? [];
        _shown.IntersectWith(waiting);
        return waiting.Exists(id => !_shown.Contains(id)) && AllowsRewards(screen);
    }

    public override IEnumerable<SceneModel> Create(SceneModel screen) =>
        [.. ProfileManager.Player!.InboxCampaignsToShow!.Where(_shown.Add).ToList().Select(static id => new InboxCampaignRedeemModalModel(id))];
}
