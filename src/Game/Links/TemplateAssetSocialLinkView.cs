using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A card for a community page. It can be hidden once the reward is claimed.</summary>
public sealed class TemplateAssetSocialLinkView : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.SocialLink)] public string SocialLink { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        base.Setup(assetLoader, view, source);
        var link = LinkIn(view);
        if (link.HideInUi) return;
        foreach (var part in Object.GetAllBelow<SocialLinkCardElement>(inactiveToo: true)) part.Setup(link, this);
    }

    protected override bool IsShown(ITemplateSource view)
    {
        var link = LinkIn(view);
        var isClaimed = ProfileManager.Player?.ClaimedSocialLinks?.GetValueOrDefault(link.SocialLinkId) == true;
        return !link.HideInUi && !(isClaimed && link.HideAfterClaim);
    }

    private SocialLink LinkIn(ITemplateSource view) => Data.SocialLinks.Need(view.Value(SocialLink));
}
