using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object until the player has viewed the skin.</summary>
public sealed class SkinCardNewBadge : SkinCardElement, IStaticLocalizer
{
    public static readonly LocalizedString SKIN_CARD_NEW = LocalizedString.Create("SKIN_CARD_NEW", "NEW");

    public override void Setup(Skin? skin, Component source, Color scrimColor)
    {
        Object.Active = skin is not null && ProfileManager.Player?.NewSkins?.Contains(skin.SkinId) == true;
        foreach (var label in Object.GetAllBelow<Label>(inactiveToo: true)) label.Text = $"{SKIN_CARD_NEW}";
    }
}
