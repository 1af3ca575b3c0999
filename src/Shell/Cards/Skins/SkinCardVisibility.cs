using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object depending on whether the player owns or can craft the skin.</summary>
public sealed class SkinCardVisibility : SkinCardElement
{
    public enum VisibilityMode { Owned, NotOwned, Craftable, NotCraftable, AvailableToCraft }

    [Set] public VisibilityMode Mode { get; init; }

    public override void Setup(Skin? skin, Component source, Color scrimColor)
    {
        if (skin is not null) Object.Active = Mode switch
        {
            VisibilityMode.Owned => SkinUtil.HasUnlockedSkin(skin.SkinId),
            VisibilityMode.NotOwned => !SkinUtil.HasUnlockedSkin(skin.SkinId),
            VisibilityMode.Craftable => SkinUtil.IsCraftable(skin),
            VisibilityMode.NotCraftable => !SkinUtil.IsCraftable(skin),
            _ => !SkinUtil.HasUnlockedSkin(skin.SkinId) && !string.IsNullOrEmpty(skin.CraftingRecipeId),
        };
    }
}
