namespace QV;

/// <summary>Shows its object while the player can try the subscription for free.</summary>
public sealed class VipTrialVisibility : TemplateVisibility
{
    protected override bool IsShown(ITemplateSource view) => ProfileManager.Player?.VipInfo is { Active: false, DisplayActivate: true };
}
