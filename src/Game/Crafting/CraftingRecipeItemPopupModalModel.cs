namespace QV;

/// <summary>Describes an ingredient or a result of a recipe.</summary>
public sealed class CraftingRecipeItemPopupModalModel(CraftingRecipeItemElement.Item item, List<string> templatePrefabIds) : SceneModel
{
    public CraftingRecipeItemElement.Item Item => item;

    /// <summary>The panels below the item.</summary>
    public List<string> TemplatePrefabIds => templatePrefabIds;

    public override Scene Scene => Scene.CraftingRecipeItemPopupModal;
    public override bool IsModal => true;
    public override string AnalyticsDetails => item.ItemId;
}
