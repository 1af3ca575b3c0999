using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object while the player can only get the subscription by buying it: it isn't active, and the trial is over.</summary>
public sealed class VipSubscribeVisibility : TemplateVisibility
{
    [Set] public bool Invert { get; set; }

    protected override bool IsShown(ITemplateSource view) => ProfileManager.Player?.VipInfo is { Active: false, DisplayActivate: false } != Invert;
}
