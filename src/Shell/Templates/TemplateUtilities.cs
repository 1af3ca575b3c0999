using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>Lists, flags and ids as templates write them.</summary>
public static partial class TemplateUtilities
{
    /// <summary>Of lists such as "&lt;one,two&gt;".</summary>
    public static readonly char[] LIST_SEPARATOR = [','];

    /// <summary>Templates that contain each other would never end.</summary>
    private const int DeepestNesting = 16;

    private static Data Data => ConfigManager.Data;

    // --- Symbols

    public static bool AttributeIsSymbol(string name) => name.Length > 1 && name[0] == '{' && name[^1] == '}';

    /// <summary>Tells what a member of an element names, for checks of templates. Texts may hold several symbols.</summary>
    public static void ParseAttribute(TemplateSymbolAttribute attr, string name, ISet<(TemplateSymbolType, string)> literals, ISet<(TemplateSymbolType, string)> symbols)
    {
        if (attr.Type is TemplateSymbolType.String or TemplateSymbolType.StringPrimitive)
            foreach (Match symbol in SymbolInText().Matches(name)) symbols.Add((attr.Type, symbol.Value[1..^1]));
        else if (AttributeIsSymbol(name)) symbols.Add((attr.Type, name[1..^1]));
        else literals.Add((attr.Type, name));
    }

    [GeneratedRegex(@"\{[\w.-]+\}")]
    internal static partial Regex SymbolInText();

    /// <summary>An id, a number or another word that is the same in all languages.</summary>
    public static string Value(this ITemplateSource view, string symbol) => view.GetReplacement(symbol, isString: false);

    /// <summary>A text for the player.</summary>
    public static string Text(this ITemplateSource view, string symbol) => view.GetReplacement(symbol, isString: true);

    /// <summary>Anything but an empty text is yes: "0" and "false" too.</summary>
    public static bool Flag(this ITemplateSource view, string symbol) => view.Value(symbol) != "";

    public static int Number(this ITemplateSource view, string symbol, int ifEmpty) =>
        view.Value(symbol) is { Length: > 0 } text ? int.Parse(text, CultureInfo.InvariantCulture) : ifEmpty;

    /// <summary>A record that has to be there. The error tells which one is missing, and where.</summary>
    public static T Need<T>(this OrderedMap<string, T>? table, string id, [CallerArgumentExpression(nameof(table))] string name = "") =>
        table is not null && table.TryGetValue(id, out var found) ? found : throw new KeyNotFoundException($"there is no \"{id}\" in {name}");

    /// <summary>A condition that both the configuration and the template have to know.</summary>
    internal static Gate2 NeedGate(string id) => Data.Gates2?.GetValueOrDefault(id) ?? throw new KeyNotFoundException(
        $"gate \"{id}\" not found in config   --   likely cause: out of date config w/r/t prefab (i.e., you need to rebuild local config or push and redeploy remote config)");

    // --- Lists

    public static List<string> StringToStringList(string str) => [.. Items(str).Select(item => item.Trim())];

    public static List<int> StringToIntList(string str) => [.. Items(str).Select(item => int.Parse(item, CultureInfo.InvariantCulture))];

    public static List<TemplatePrefab> StringToTemplatePrefabList(string str) => Find(str, Data.TemplatePrefabs);

    public static List<CraftingRecipe> StringToCraftingRecipeList(string str) => Find(str, Data.CraftingRecipes);

    public static List<Quest> StringToQuestList(string str) => Find(str, Data.Quests);

    public static List<Showcase> StringToShowcaseList(string str) => [.. Find(str, Data.Showcases).SelectMany(showcases => showcases)];

    /// <summary>Empty texts for anything but a pair.</summary>
    public static void StringToBoxGroupIdPair(string str, out string boxId, out string groupId) =>
        (boxId, groupId) = StringToStringList(str) is [var box, var group] ? (box, group) : ("", "");

    /// <summary>Where a screen remembers which showcase was in view.</summary>
    public static string ShowcaseCarouselIndexCookieKey(IEnumerable<Showcase> showcases) => $"showcase-carousel-index-{KeyOf(showcases.Select(showcase => showcase.ShowcaseId))}";

    /// <summary>Where a screen remembers how far a list of templates was scrolled.</summary>
    public static string SubviewListCookieKey(IEnumerable<TemplatePrefab> templatePrefabs) => KeyOf(templatePrefabs.Select(prefab => prefab.TemplatePrefabId ?? ""));

    private static string[] Items(string list) => list.TrimStart('<').TrimEnd('>').Split(LIST_SEPARATOR, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>An unknown id costs its own place in the list.</summary>
    private static List<T> Find<T>(string list, OrderedMap<string, T> table, [CallerArgumentExpression(nameof(table))] string name = "")
    {
        var found = new List<T>();
        foreach (var id in StringToStringList(list))
        {
            if (table.TryGetValue(id, out var record)) found.Add(record);
            else World.Current.Log.Error($"the list {list} names \"{id}\", which is not in {name}");
        }
        return found;
    }

    private static string KeyOf(IEnumerable<string> ids) =>
        ids.Aggregate(0, static (key, id) => unchecked(key * 31 + string.GetHashCode(id, StringComparison.Ordinal))).ToString(CultureInfo.InvariantCulture);

    // --- Elements

    /// <summary>One that fails costs itself, not the screen: the log tells which it was.</summary>
    internal static void SetupAll(this List<ITemplateAssetElement> elements, AssetLoader? loader, ITemplateSource view, Component source)
    {
        foreach (var element in elements)
        {
            // One before it may have taken it away.
            if (element is Component part && !part.IsAlive()) continue;
            try { element.Setup(loader, view, source); }
            catch (Exception error) { Complain(view, element, error); }
        }
    }

    /// <summary>Calls those whose moment has come.</summary>
    /// <returns>When the next one wants to be called; never, if none does.</returns>
    internal static DateTime RefreshAll(this List<ITemplateAssetElementRefresh> elements, DateTime now, object view)
    {
        var next = DateTime.MaxValue;
        foreach (var element in elements)
        {
            if (element is Component part && !part.IsAlive()) continue;
            try { if (element.NextRefreshTime <= now) element.Refresh(); }
            catch (Exception error) { Complain(view, element, error); }
            if (element.NextRefreshTime is var at && at > now && at < next) next = at;
        }
        return next;
    }

    internal static void Complain(object view, object element, Exception error) => World.Current.Log.Error(
        $"{element.GetType().Name} on \"{(element as Component)?.Object.Path}\" is left out of {view}: {error.Message}");

    /// <summary>Shows another template in the rectangle of an element. What it needs has been loaded before.</summary>
    public static TemplateAssetView MakeSubview(this TemplateAssetElement element, AssetLoader? loader, TemplatePrefab prefab, Component source)
    {
        var depth = 0;
        for (var at = element.Object; at is not null; at = at.Parent)
            if (at.Get<TemplateAssetView>() is not null && ++depth > DeepestNesting) throw new InvalidOperationException($"the template \"{prefab.TemplatePrefabId}\" contains itself");

        var subview = loader.NeedAsset<ObjectTemplate>(prefab.AssetId).Make(element.Object).Need<TemplateAssetView>();
        subview.Rect.Fill();
        subview.AnalyticsInfo = element.AnalyticsFromInfo;
        subview.Setup(loader, prefab.TemplateIds, source, isTopView: false);
        return subview;
    }

    /// <summary>An asset that was asked for before.</summary>
    public static T NeedAsset<T>(this AssetLoader? loader, string assetId) where T : class
    {
        var asset = Data.Assets.Need(assetId);
        return loader?.GetSync<T>(asset) ?? throw new AssetLoadException($"the asset \"{assetId}\" ({asset.GetAssetPath()}) can't be had");
    }
}
