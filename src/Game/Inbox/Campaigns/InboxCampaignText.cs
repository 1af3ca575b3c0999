using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it with the numbers of a campaign: "Day {next} of {total}", "{remaining} to go". Unknown numbers are "--".</summary>
public sealed class InboxCampaignText : InboxCampaignPlayerElement
{
    private CardText? _text;

    public override void Setup(AssetLoader? assetLoader, InboxCampaign campaign, Player player, Component source, ITemplateSource view)
    {
        var claims = campaign.GetClaimIndex(player);
        _text ??= new(Object.Need<Label>(), "claim", "next", "total", "remaining");
        _text.Show($"{claims}", $"{campaign.GetNextClaimIndex(player)}", Write(campaign.TotalClaims), Write(campaign.TotalClaims - claims));
    }

    private static string Write(int count) => count < 1 ? "--" : $"{count}";
}
