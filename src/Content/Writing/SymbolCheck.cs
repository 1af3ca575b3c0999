using System.Collections;
using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>Finds values of template symbols that the elements of their kind can't show, such as unknown ids.</summary>
public static class SymbolCheck
{
    /// <param name="Kind">What the place shows.</param>
    /// <param name="Number">What follows after the id, if it is needed.</param>
    /// <param name="HasDefault">Whether the place can do without an id.</param>
    private readonly record struct Place(TemplateSymbolType Kind, string Number = "", bool HasDefault = false);

    private const string Level = "LEVEL", Amount = "AMOUNT";

    /// <summary>The places that take an id.</summary>
    private static readonly Dictionary<string, Place> Places = new()
    {
        ["AnimatedHeroDetails"] = new(TemplateSymbolType.HeroCard, Level), ["CampaignMap"] = new(TemplateSymbolType.World, HasDefault: true),
        ["CatalystBalance"] = new(TemplateSymbolType.CatalystCard), ["CatalystDetails"] = new(TemplateSymbolType.CatalystCard),
        ["CatalystRequirement"] = new(TemplateSymbolType.CatalystCard, Amount), ["CatalystRewards"] = new(TemplateSymbolType.CatalystCard, Amount),
        ["DefenderTeamGvgSetup"] = new(TemplateSymbolType.GuildWarActivity), ["DownloadableScene"] = new(TemplateSymbolType.DownloadableScene),
        ["DungeonQuest"] = new(TemplateSymbolType.DungeonQuest), ["GachaDetails"] = new(TemplateSymbolType.GachaOffer),
        ["GuildLeaderboard"] = new(TemplateSymbolType.GuildLeaderboard), ["GuildLeaderboardLeagueRewards"] = new(TemplateSymbolType.GuildLeaderboard),
        ["GuildLeaderboardRewards"] = new(TemplateSymbolType.GuildLeaderboard), ["GuildWarOverview"] = new(TemplateSymbolType.GuildWarActivity),
        ["HeroCardDetails"] = new(TemplateSymbolType.HeroCard, Level), ["HeroDetails"] = new(TemplateSymbolType.HeroCard, Level),
        ["Leaderboard"] = new(TemplateSymbolType.Leaderboard),
        ["LeaderboardLeagueRewards"] = new(TemplateSymbolType.Leaderboard), ["Popup"] = new(TemplateSymbolType.PopupMessage),
        ["RaidBossList"] = new(TemplateSymbolType.RaidBoss), ["Region"] = new(TemplateSymbolType.Region),
        ["RelicDetails"] = new(TemplateSymbolType.RelicCard, Level),
        ["ScrollBalance"] = new(TemplateSymbolType.ScrollCard), ["ScrollDetails"] = new(TemplateSymbolType.ScrollCard, Amount),
        ["ScrollRewards"] = new(TemplateSymbolType.ScrollCard, Amount), ["SkinDetails"] = new(TemplateSymbolType.SkinCard),
        ["Store"] = new(TemplateSymbolType.Store), ["TemplateAssetModal"] = new(TemplateSymbolType.TemplatePrefab),
        ["World"] = new(TemplateSymbolType.World, HasDefault: true),
    };

    /// <returns>The problem; null if the value is valid.</returns>
    public static string? FindProblem(Data data, TemplateSymbolType type, string value) => type switch
    {
        TemplateSymbolType.HeroCard => Find(data.Heroes, value),
        TemplateSymbolType.CatalystCard => Find(data.Catalysts, value),
        TemplateSymbolType.RelicCard => Find(data.Relics, value),
        TemplateSymbolType.ScrollCard => Find(data.Scrolls, value),
        TemplateSymbolType.SkinCard => Find(data.Skins, value),
        TemplateSymbolType.GiftCard => Find(data.Gifts, value),
        TemplateSymbolType.CrateCard => Find(data.Crates, value),
        TemplateSymbolType.GenericCard => FindInList(value, id => FindCard(data, id)),
        TemplateSymbolType.HeroSkeleton or TemplateSymbolType.HeroSkeletonAndAmbientFX or TemplateSymbolType.HeroPortrait => Find(data.HeroAssets, value),
        TemplateSymbolType.CurrencyCard or TemplateSymbolType.CurrencyText or TemplateSymbolType.CurrencyIconSmall or TemplateSymbolType.CurrencyIconLarge
            or TemplateSymbolType.AsyncCurrencyIconSmall or TemplateSymbolType.AsyncCurrencyIconLarge => Find(data.Currencies, value),
        TemplateSymbolType.FontMaterial or TemplateSymbolType.Prefab or TemplateSymbolType.Sprite or TemplateSymbolType.Skeleton
            or TemplateSymbolType.AsyncSprite => Find(data.Assets, value),
        TemplateSymbolType.TemplatePrefab or TemplateSymbolType.TemplatePrefabList or TemplateSymbolType.TemplatePrefabIDList =>
            FindInList(value, id => Find(data.TemplatePrefabs, id)),

        TemplateSymbolType.Store or TemplateSymbolType.StoreFront or TemplateSymbolType.StoreFrontGatedPrefetch => Find(data.Stores, value),
        TemplateSymbolType.CardOffer => Find(data.CardOffers, value),
        TemplateSymbolType.GachaOffer => Find(data.GachaOffers, value),
        TemplateSymbolType.SubscriptionOffer => Find(data.SubscriptionOffers, value),
        TemplateSymbolType.LegacyIapGemsOffer => Find(data.LegacyStoreProductOffers, value),
        TemplateSymbolType.Offer =>
            FindInAny(value, data.CardOffers, data.GachaOffers, data.SubscriptionOffers, data.GemOffers, data.GemPassOffers, data.InboxCampaignOffers),
        TemplateSymbolType.CostCurrencyImageOffer or TemplateSymbolType.CostCurrencyImageLargeOffer =>
            FindInAny(value, data.CardOffers, data.GachaOffers, data.InboxCampaignOffers),
        TemplateSymbolType.IAPProduct => Find(data.IapProducts, value),
        TemplateSymbolType.ShowcaseList => FindInList(value, id => Find(data.Showcases, id)),
        TemplateSymbolType.LootBox => Find(data.LootBoxes, value),
        TemplateSymbolType.LootBoxGroup => TemplateUtilities.StringToStringList(value) is [var box, var group]
            ? Find(data.LootBoxes, box) ?? Find(data.LootBoxGroups, group) : $"\"{value}\" is not a box and a group, such as \"moth_cabinet, main\"",

        TemplateSymbolType.World => Find(data.Worlds, value),
        TemplateSymbolType.Region => Find(data.Regions, value),
        TemplateSymbolType.Mission => Find(data.Missions, value),
        TemplateSymbolType.DungeonQuest => Find(data.DungeonQuests, value),
        TemplateSymbolType.AllyMission => Find(data.AllyMissions, value),
        TemplateSymbolType.RaidBoss => Find(data.RaidBossActivities, value),
        TemplateSymbolType.GuildWarActivity => Find(data.GuildWarActivities, value),
        TemplateSymbolType.Leaderboard => Find(data.Leaderboards, value),
        TemplateSymbolType.GuildLeaderboard => Find(data.GuildLeaderboards, value),
        TemplateSymbolType.Quest or TemplateSymbolType.QuestList => FindInList(value, id => Find(data.Quests, id)),
        TemplateSymbolType.CraftingRecipe or TemplateSymbolType.CraftingRecipeList => FindInList(value, id => Find(data.CraftingRecipes, id)),
        TemplateSymbolType.InboxCampaign or TemplateSymbolType.InboxCampaignCard => Find(data.InboxCampaigns, value),
        TemplateSymbolType.PopupMessage => Find(data.PopupMessages, value),
        TemplateSymbolType.SocialLink => Find(data.SocialLinks, value),
        TemplateSymbolType.DownloadableScene => Find(data.DownloadableScenes, value),
        TemplateSymbolType.Event or TemplateSymbolType.EventList =>
            TemplateAssetEventVisibility.StringToEventIds(value).Select(id => Find(data.Events, id)).FirstOrDefault(static problem => problem is not null),
        TemplateSymbolType.Gates or TemplateSymbolType.GatesList => FindInList(value, id => Find(data.Gates2, id)),

        TemplateSymbolType.EventPhases => FindName<EventPhases>(value),
        TemplateSymbolType.ShowCondition => FindName<ShowCondition>(value),
        TemplateSymbolType.SceneAnchor => value.Split('.') is [var screen, not ""]
            ? FindName<Scene>(screen) : $"\"{value}\" is not a screen and section, such as MainMenu.scrollview",
        TemplateSymbolType.SceneLocation => FindPlace(data, value),
        TemplateSymbolType.URL => FindAddress(value),
        TemplateSymbolType.Transform => TemplateAssetTransform.FindProblem(value),
        TemplateSymbolType.Color => ColorCheck.FindProblem(value),
        TemplateSymbolType.FontGradient => ColorCheck.FindProblem(value, corners: 4),
        TemplateSymbolType.Number or TemplateSymbolType.Float or TemplateSymbolType.DateTime => FindNumber(value),
        TemplateSymbolType.InboxCampaignClaimIndexList => FindInList(value, FindNumber),

        // Any text is valid. Wars between guilds exist on the server only.
        TemplateSymbolType.String or TemplateSymbolType.StringPrimitive or TemplateSymbolType.Dynamic or TemplateSymbolType.Flag
            or TemplateSymbolType.GuildWarMatch => null,
        _ => $"no element shows a {type}",
    };

    /// <returns>The problem; null if the table has the id.</returns>
    public static string? Find(IDictionary? table, string id) => FindInAny(id, table);

    internal static string? FindInAny(string id, params IDictionary?[] tables) => Array.Exists(tables, table => table?.Contains(id) == true)
        ? null : $"there is no \"{id}\"{Guess.For(id, tables.SelectMany(static table => table?.Keys.Cast<string>() ?? []))}";

    private static string? FindInList(string list, Func<string, string?> find) =>
        TemplateUtilities.StringToStringList(list).Select(find).FirstOrDefault(static problem => problem is not null);

    private static string? FindName<T>(string name) where T : struct, Enum =>
        Enum.GetNames<T>().Contains(name, StringComparer.OrdinalIgnoreCase)
            ? null : $"there is no {typeof(T).Name} \"{name}\"{Guess.For(name, Enum.GetNames<T>())}";

    private static string? FindNumber(string value) => double.TryParse(value, CultureInfo.InvariantCulture, out _) ? null : $"\"{value}\" is not a number";

    private static string? FindAddress(string value) => Uri.IsWellFormedUriString(value, UriKind.Absolute)
        || typeof(SymbolCheck).Assembly.GetManifestResourceInfo($"{value.Split('?')[0]}.English") is not null
        ? null : $"\"{value}\" is neither an address, such as https://example.org, nor a page of the server";

    private static string? FindPlace(Data data, string location)
    {
        var parts = location.Split('/', ':');
        if (!NavigationUtil.Names.Contains(parts[0])) return $"there is no place \"{location}\"{Guess.For(parts[0], NavigationUtil.Names)}";
        // The stores for gems and stamina have no record.
        if (location is "Store/Gem" or "Store/Stamina" || !Places.TryGetValue(parts[0], out var place)) return null;
        var needed = place.Number == "" ? $"{parts[0]}/ID" : $"{parts[0]}/ID/{place.Number}";
        if (parts.ElementAtOrDefault(1) is not { Length: > 0 } id) return place.HasDefault ? null : $"\"{location}\" is incomplete: write {needed}";
        return FindProblem(data, place.Kind, id)
            ?? (place.Number == "" || long.TryParse(parts.ElementAtOrDefault(2), CultureInfo.InvariantCulture, out _)
                ? null : $"\"{location}\" is incomplete: write {needed}")
            ?? FindLeague(data, parts);
    }

    /// <summary>The pages with the rewards of a leaderboard can open at one of its leagues.</summary>
    private static string? FindLeague(Data data, string[] parts) => parts switch
    {
        ["LeaderboardLeagueRewards", var id, var league, ..] => Find(data.Leaderboards[id].Leagues, league),
        ["GuildLeaderboardRewards", var id, var league, ..] => Find(data.GuildLeaderboards[id].Leagues, league),
        _ => null,
    };

    private static string? FindCard(Data data, string text)
    {
        var card = GenericCardId.Parse(text);
        return card.Kind switch
        {
            LootItemType.Hero => Find(data.Heroes, card.Id),
            LootItemType.Relic => Find(data.Relics, card.Id),
            LootItemType.Scroll => Find(data.Scrolls, card.Id),
            LootItemType.Skin => Find(data.Skins, card.Id),
            LootItemType.Catalyst => Find(data.Catalysts, card.Id),
            LootItemType.Currency => Find(data.Currencies, card.Id),
            LootItemType.Gift => Find(data.Gifts, card.Id),
            LootItemType.Crate => Find(data.Crates, card.Id),
            LootItemType.InboxCampaign => Find(data.InboxCampaigns, card.Id),
            _ => $"\"{text}\" is not a card, such as gift/lantern/3",
        };
    }
}
