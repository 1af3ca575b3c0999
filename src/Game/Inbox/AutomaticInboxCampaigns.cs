using QV.Config;
using QV.Profile;
using QV.Protocol;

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

    public override IEnumerable<SceneModel> Create(SceneModel screen)
    {
        foreach (var id in ProfileManager.Player!.InboxCampaignsToShow!.Where(_shown.Add).ToList())
        {
            ThriftServer.Instance.Send(new InboxCampaignShownRequest(id));
            if (ConfigManager.Data.InboxCampaigns.TryGetValue(id, out var campaign))
                yield return new HorizontalRewardsModel($"{campaign.Display}", $"{campaign.RedeemMessage}", $"{LocalizedButtonStrings.OK_UPPERCASE}", [new Reward(id, LootItemType.InboxCampaign, 1)])
                {
                    Effect = ConfigManager.Data.Assets.GetValueOrDefault(campaign.ShowFXAssetId ?? ""),
                };
        }
    }
}
