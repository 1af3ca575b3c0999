namespace QV;

/// <summary>Tells about an ingredient, or what a recipe makes.</summary>
public sealed class CraftingRecipeItemPopupModalModel(CraftingRecipeItemElement.Item item, List<string> templatePrefabIds) : SceneModel
{
    public CraftingRecipeItemElement.Item Item => item;

    /// <summary>Panels that are shown below the item.</summary>
    public List<string> TemplatePrefabIds => templatePrefabIds;

    public override Scene Scene => Scene.CraftingRecipeItemPopupModal;
    public override bool IsModal => true;
    public override string AnalyticsDetails => item.ItemId;
}
