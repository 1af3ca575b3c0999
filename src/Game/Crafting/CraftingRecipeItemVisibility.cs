using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object for some of a recipe's items.</summary>
public sealed class CraftingRecipeItemVisibility : CraftingRecipeItemElement
{
    public enum VisibilityMode { Satisfied, NotSatisfied, Ingredient, Highlighted, FirstItem, NotFirstItem, LastItem, NotLastItem }

    [Set] public VisibilityMode Mode { get; init; }

    public override void Setup(AssetLoader? loader, Item item, ITemplateSource view, Component source) => Object.Active = Mode switch
    {
        VisibilityMode.Satisfied => item.Satisfied,
        VisibilityMode.NotSatisfied => !item.Satisfied,
        VisibilityMode.Ingredient => item.Type == Type.Ingredient,
        VisibilityMode.Highlighted => item.Type == Type.Highlighted,
        VisibilityMode.FirstItem => item.Index == 0,
        VisibilityMode.NotFirstItem => item.Index != 0,
        VisibilityMode.LastItem => item.IsLast,
        _ => !item.IsLast,
    };
}
