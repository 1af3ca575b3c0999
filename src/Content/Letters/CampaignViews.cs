using QV.Config;

namespace QV.Content;

/// <summary>Gives each campaign its row in the inbox, and the windows that present it and its gifts.</summary>
public sealed class CampaignViews : Chapter
{
    /// <summary>Runs after the chapters that add campaigns.</summary>
    public override void Revise()
    {
        foreach (var (id, campaign) in Data.InboxCampaigns)
        {
            var stars = Rules.CampaignSteps[id].Index().Where(static step => step.Item.Highlight).Select(static step => step.Index + 1);
            var template = AddTemplate($"campaign_{id}", ("campaign", id), ("name", campaign.Display!.Value!),
                ("picture", campaign.IconAssetId!), ("stars", $"<{string.Join(',', stars)}>"),
                ("isEndless", campaign.IsUnlimited ? "YES" : ""), ("wait", "Next gift in {0}"), ("message", campaign.RedeemMessage?.Value ?? ""));
            List<TemplatePrefetch> pictures = [new(TemplateSymbolType.Sprite, campaign.IconAssetId!)];
            (campaign.AssetId, campaign.TemplateIds, campaign.TemplatePrefetch) = (AssetOf("templates/inbox/campaign"), [template], pictures);
            (campaign.ModalAssetId, campaign.ModalTemplateIds, campaign.ModalTemplatePrefetch) =
                (AssetOf("templates/inbox/campaignClaim"), [template], pictures);
            (campaign.ShowAssetId, campaign.ShowTemplateIds, campaign.ShowTemplatePrefetch) = (AssetOf("templates/inbox/campaignShow"), [template], pictures);
        }
    }
}
