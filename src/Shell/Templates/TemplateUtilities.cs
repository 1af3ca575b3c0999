using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>Parses lists, flags and ids in templates.</summary>
public static partial class TemplateUtilities
{
    /// <summary>The separator of lists such as "&lt;one,two&gt;".</summary>
    public static readonly char[] LIST_SEPARATOR = [','];

    /// <summary>The maximum nesting depth, which stops templates that contain each other.</summary>
    private const int MaxNesting = 16;

    private static Data Data => ConfigManager.Data;

    // --- Symbols

    public static bool AttributeIsSymbol(string name) => name.Length > 1 && name[0] == '{' && name[^1] == '}';

    /// <summary>
    /// Reports the symbols in a member of an element, for the validation of templates. Texts can contain several
    /// symbols.
    /// </summary>
    public static void ParseAttribute(TemplateSymbolAttribute attr, string name, ISet<(TemplateSymbolType, string)> literals,
        ISet<(TemplateSymbolType, string)> symbols)
    {
        if (attr.Type is TemplateSymbolType.String or TemplateSymbolType.StringPrimitive)
            foreach (Match symbol in SymbolInText().Matches(name)) symbols.Add((attr.Type, symbol.Value[1..^1]));
        else if (AttributeIsSymbol(name)) symbols.Add((attr.Type, name[1..^1]));
        else literals.Add((attr.Type, name));
    }

    [GeneratedRegex(@"\{[\w.-]+\}")]
    internal static partial Regex SymbolInText();

    /// <summary>Returns an id, a number or another value that doesn't depend on the language.</summary>
    public static string Value(this ITemplateSource view, string symbol) => view.GetReplacement(symbol, isString: false);

    /// <summary>Returns a localised text.</summary>
    public static string Text(this ITemplateSource view, string symbol) => view.GetReplacement(symbol, isString: true);

    /// <summary>Returns true for any non-empty text, including "0" and "false".</summary>
    public static bool Flag(this ITemplateSource view, string symbol) => view.Value(symbol) != "";

    public static int Number(this ITemplateSource view, string symbol, int ifEmpty) =>
        view.Value(symbol) is { Length: > 0 } text ? int.Parse(text, CultureInfo.InvariantCulture) : ifEmpty;

    /// <summary>Returns a record, or throws an exception that names the missing id and its origin.</summary>
    public static T Need<T>(this OrderedMap<string, T>? table, string id, [CallerArgumentExpression(nameof(table))] string name = "") =>
        table is not null && table.TryGetValue(id, out var found) ? found : throw new KeyNotFoundException($"there is no \"{id}\" in {name}");

    /// <summary>Returns a gate of the configuration, or throws an exception if it doesn't exist.</summary>
    internal static Gate2 NeedGate(string id) => Data.Gates2?.GetValueOrDefault(id) ?? throw new KeyNotFoundException(
        $"gate \"{id}\" not found in config   --   likely cause: out of date config w/r/t prefab (i.e., you need to rebuild local config or push and redeploy "
            + "remote config)");

    // --- Lists

    public static List<string> StringToStringList(string str) => [.. Items(str).Select(item => item.Trim())];

    public static List<int> StringToIntList(string str) => [.. Items(str).Select(item => int.Parse(item, CultureInfo.InvariantCulture))];

    public static List<TemplatePrefab> StringToTemplatePrefabList(string str) => Find(str, Data.TemplatePrefabs);

    public static List<CraftingRecipe> StringToCraftingRecipeList(string str) => Find(str, Data.CraftingRecipes);

    public static List<Quest> StringToQuestList(string str) => Find(str, Data.Quests);

    public static List<Showcase> StringToShowcaseList(string str) => [.. Find(str, Data.Showcases).SelectMany(showcases => showcases)];

    /// <summary>Returns empty texts if the input is not a pair.</summary>
    public static void StringToBoxGroupIdPair(string str, out string boxId, out string groupId) =>
        (boxId, groupId) = StringToStringList(str) is [var box, var group] ? (box, group) : ("", "");

    /// <summary>Returns the key for the stored page of a showcase.</summary>
    public static string ShowcaseCarouselIndexCookieKey(IEnumerable<Showcase> showcases) =>
        $"showcase-carousel-index-{KeyOf(showcases.Select(showcase => showcase.ShowcaseId))}";

    /// <summary>Returns the key for the stored scroll position of a list of templates.</summary>
    public static string SubviewListCookieKey(IEnumerable<TemplatePrefab> templatePrefabs) =>
        KeyOf(templatePrefabs.Select(prefab => prefab.TemplatePrefabId ?? ""));

    private static string[] Items(string list) => list.TrimStart('<').TrimEnd('>').Split(LIST_SEPARATOR, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Unknown ids are logged and skipped.</summary>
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

    /// <summary>Returns the elements to which a proxy forwards a call. If it is one of them, there are none, since the call would never end.</summary>
    internal static List<T> FindElements<T>(this IElementProxy proxy) where T : class
    {
        if (proxy.Proxy.Live() is not { } original) return [];
        if (proxy.FindMistakes().FirstOrDefault() is not { } mistake) return original.GetAllBelow<T>(inactiveToo: true);
        World.Current.Log.Error($"{proxy.GetType().Name} on \"{((Component)proxy).Object.Path}\": {mistake}");
        return [];
    }

    /// <summary>Sets up all elements. Failures are logged with the element and don't affect the others.</summary>
    internal static void SetupAll(this List<ITemplateAssetElement> elements, AssetLoader? loader, ITemplateSource view, Component source)
    {
        foreach (var element in elements)
        {
            // An earlier element may have destroyed it.
            if (element is Component part && !part.IsAlive()) continue;
            try { element.Setup(loader, view, source); }
            catch (Exception error) { Complain(view, element, error); }
        }
    }

    /// <summary>Refreshes the elements that are due.</summary>
    /// <returns>When the next element is due, or the maximum time.</returns>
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

    public static void Complain(object view, object element, Exception error) => World.Current.Log.Error(
        $"{element.GetType().Name} on \"{(element as Component)?.Object.Path}\" is left out of {view}: {error.Message}");

    /// <summary>Shows another template in the rectangle of an element. Its assets must be loaded already.</summary>
    public static TemplateAssetView MakeSubview(this TemplateAssetElement element, AssetLoader? loader, TemplatePrefab prefab, Component source)
    {
        var depth = 0;
        for (var current = element.Object; current is not null; current = current.Parent)
            if (current.Get<TemplateAssetView>() is not null && ++depth > MaxNesting)
                throw new InvalidOperationException($"the template \"{prefab.TemplatePrefabId}\" contains itself");

        var subview = loader.NeedAsset<ObjectTemplate>(prefab.AssetId).Make(element.Object).Need<TemplateAssetView>();
        subview.Rect.Fill();
        subview.AnalyticsInfo = element.AnalyticsFromInfo;
        subview.Setup(loader, prefab.TemplateIds, source, isTopView: false);
        return subview;
    }

    /// <summary>Returns an asset that was requested earlier.</summary>
    public static T NeedAsset<T>(this AssetLoader? loader, string assetId) where T : class
    {
        var asset = Data.Assets.Need(assetId);
        return loader?.GetSync<T>(asset) ?? throw new AssetLoadException($"the asset \"{assetId}\" ({asset.GetAssetPath()}) can't be had");
    }
}
