using QV.Config;

namespace QV;

/// <summary>The titles of screens that are not built yet.</summary>
internal static class PlaceholderTitles
{
    public static readonly LocalizedString
        Circle = LocalizedString.Create("PLACEHOLDER_CIRCLE", "The theatre's circle"),
        Guild = LocalizedString.Create("PLACEHOLDER_GUILD", "Guild"),
        Map = LocalizedString.Create("PLACEHOLDER_MAP", "Map"),
        Shop = LocalizedString.Create("PLACEHOLDER_SHOP", "Shop");
}
