using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the time between the last claim and the next one as a bar.</summary>
public abstract class InboxCampaignNextClaimProgress : InboxCampaignPlayerElement, IUpdate
{
    private DateTime _start, _end;

    /// <summary>Whether the bar empties.</summary>
    [Set] public bool ReverseFill { get; set; }

    public override void Setup(AssetLoader? assetLoader, InboxCampaign campaign, Player player, Component source, ITemplateSource view)
    {
        var claim = player.InboxCampaignClaims?.GetValueOrDefault(campaign.InboxCampaignId);
        _end = claim?.NextClaimTime?.ToDateTime() ?? default;
        _start = claim?.NextClaimTime is null ? default : (claim.ClaimTime.CompareTo(DateTimeUTC.Epoc) > 0 ? claim.ClaimTime : claim.BeginTime).ToDateTime();
        Update();
    }

    /// <summary>The bar is full slightly before the claim is due.</summary>
    public void Update()
    {
        var now = ServerTimeManager.Instance.GetUTC().AddSeconds(InboxCampaign.ConservativeSeconds);
        // The epoch stands for a claim without a wait.
        var part = _start == _end ? 0 : _end == DateTime.UnixEpoch ? 1 : (now - _start) / (_end - _start);
        var shown = (float)Math.Clamp(part, 0, 1);
        Show(ReverseFill ? 1 - shown : shown);
    }

    /// <param name="part">From 0 to 1.</param>
    protected abstract void Show(float part);
}
