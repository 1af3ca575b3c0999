using Vantorial.Engine;

namespace QV;

/// <summary>Darkens the text or the image beside it, depending on whether the player has enough of the item.</summary>
public sealed class CraftingRecipeItemScrim : CraftingRecipeItemElement
{
    public enum Mode { Never, Always, Satisfied, NotSatisfied }

    private static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    [Set] public Mode ScrimMode { get; init; }

    public override void Setup(AssetLoader? loader, Item item, ITemplateSource view, Component source)
    {
        var isDark = ScrimMode switch { Mode.Always => true, Mode.Satisfied => item.Satisfied, Mode.NotSatisfied => !item.Satisfied, _ => false };
        AsyncImage.Recolor(Object.Get<Label>() is { } label ? label : Object.Need<Image>(), isDark ? Grey : Color.White);
    }
}
