using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists the contents of a pack, with a row for each piece and its chance.</summary>
public sealed class PackOdds : TemplateAssetElement, IStaticLocalizer
{
    private const string LineBreak = "<br>";

    private static readonly LocalizedString Draws = LocalizedString.CreateString("{0} of these");

    /// <summary>
    /// Each piece with its chance, one a line: "hero/r1_dark_moth/1 20%". A number alone says how many of the following
    /// pieces are drawn.
    /// </summary>
    [Set, TemplateSymbol(TemplateSymbolType.String)] public string Items { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        foreach (var row in Object.Children.ToArray()) row.Destroy();
        foreach (var item in view.GetReplacement(Items, isString: false).Split(LineBreak))
        {
            if (item.Split(' ', 2) is [var key, var chance])
                Object.Make("packs/odds").Need<PackOddsRow>().Show(key, NameOf(GenericCardId.Parse(key)), Write(chance));
            else Object.Make("packs/oddsHead").NeedBelow<Label>().Text = Draws.Format(item);
        }
    }

    private static string NameOf(GenericCardId piece) =>
        piece.Kind == LootItemType.Currency && ConfigManager.Data.Currencies.TryGetValue(piece.Id, out var currency) ? currency.NameOf(piece.Amount)
            : LootUtils.NameOf(new(piece.Id, piece.Kind, piece.Amount));

    /// <summary>Writes a percentage as the player's language does. Other texts stay.</summary>
    private static string Write(string chance) => double.TryParse(chance.TrimEnd('%'), CultureInfo.InvariantCulture, out var percent)
        ? $"{percent.ToString("0.##", CultureInfo.CurrentCulture)}{SkillTexts.PERCENT_SIGN}" : chance;
}
