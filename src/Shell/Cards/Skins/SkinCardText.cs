using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it: "{name}", "{state}".</summary>
public sealed class SkinCardText : SkinCardElement, IStaticLocalizer
{
    private static readonly LocalizedString Craftable = LocalizedString.CreateString("Craftable");

    private CardText? _text;

    [Set] public Color CraftableColor { get; init; } = new(0, 1, 0);

    [Set] public bool InCapitals { get; init; }

    public override void Setup(Skin? skin, Component source, Color scrimColor)
    {
        _text ??= new(Object.Need<Label>(), "name", "shardCatalystOwned", "shardCatalystTotalAmount", "rarityText", "state");
        _text.Tint(scrimColor);
        if (skin is null)
        {
            Object.Need<Label>().Text = "";
            return;
        }
        var (owned, total, state) = (0L, 0, "");
        if (!string.IsNullOrEmpty(skin.CraftingRecipeId))
        {
            (owned, total) = (SkinUtil.ShardsOf(skin), skin.ShardCatalystAmount);
            var isComplete = owned >= total;
            state = isComplete ? $"{Craftable}" : $"{owned}/{total}";
            if (isComplete) _text.Tint(CraftableColor);
        }
        _text.Show(InCapitals ? $"{skin.Display}".ToCapitals() : skin.Display, owned, total, GradeOf(skin)?.Display, state);
    }
}
