using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Lets the countdown beside it run until the next claim.</summary>
public sealed class InboxCampaignNextClaimTimer : InboxCampaignPlayerElement
{
    /// <summary>The text around the time: "{0} left". By default, the countdown keeps its own.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.StringPrimitive)] public string TextFormat { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, InboxCampaign campaign, Player player, Component source, ITemplateSource view)
    {
        var timer = Object.Need<CountdownTimerDisplay>();
        if (view.Text(TextFormat) is { Length: > 0 } format) timer.FormatString = format;
        timer.SetupWithTargetDateTime(campaign.GetNextClaimTime(player) is var due && due < DateTime.MaxValue ? due : DateTime.UnixEpoch);
    }
}
