using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it open the page of the item, if it has one.</summary>
public sealed class CraftingRecipeItemButton : CraftingRecipeItemElement
{
    // Whether a hero that the player doesn't own wears the recipe's skin.
    [Set] public bool ShowSkin { get; set; } = true;
    [Set] public string InheritedSkinId { get; set; } = ProfileConstants.NoSkin;

    public override void Setup(AssetLoader? loader, Item item, ITemplateSource view, Component source)
    {
        var button = Object.Need<DarkenButton>();
        button.Disabled = !HasDetails(item.ItemType);
        button.Setup(_ => OnButtonPressed(item));
    }

    private static bool HasDetails(LootItemType type) =>
        type is LootItemType.Catalyst or LootItemType.Hero or LootItemType.Relic or LootItemType.Scroll or LootItemType.Skin;

    private void OnButtonPressed(Item item)
    {
        if (!item.IsKnown) return;
        SceneModel? model = item.ItemType switch
        {
            LootItemType.Catalyst => new CatalystDetailsModel(item.ItemId, item.ItemAmount),
            LootItemType.Hero => new HeroDetailsSceneModel
            {
                Heroes = [item.GetHero(ShowSkin ? InheritedSkinId : ProfileConstants.NoSkin)], OwnedHeroes = false,
                ShowFullDetails = true, ButtonLayout = HeroDetailsButtonLayout.ViewAllSkins
            },
            LootItemType.Relic => RelicDetailsSceneModel.Preview(item.ItemId, (int)item.ItemAmount - 1),
            LootItemType.Scroll => ScrollDetailsSceneModel.Preview(Data.Scrolls[item.ItemId], item.ItemAmount),
            LootItemType.Skin => NavigationUtil.ModelForSceneLocation($"SkinDetails/{item.ItemId}"),
            _ => null,
        };
        if (model is null) return;
        // The page would open behind the modal.
        NavigationUtil.LeaveModal(this);
        SceneManager.Instance.PushScene(model);
    }
}
