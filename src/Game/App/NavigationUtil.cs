namespace QV;

/// <summary>
/// Places of the game by name, such as "Store/Gem": content and links from outside name them so. Features add their own
/// places, with whatever stands behind the first slash.
/// </summary>
public static class NavigationUtil
{
    private static readonly Dictionary<string, Func<string, SceneModel?>> Places = new()
    {
        ["MainMenu"] = _ => new MainMenuSceneModel(),
        ["TeamManagement"] = _ => new TeamManagementSceneModel(),
        ["HeroBook"] = _ => new HeroBookSceneModel(),
        ["FriendManagement"] = _ => new FriendManagementModel(),
        ["Settings"] = _ => new SettingsSceneModel(),
        ["GearList"] = _ => new GearListSceneModel(),
        ["MessageCenter"] = _ => new MessageCenterSceneModel(),
        ["ActivityMap"] = _ => new ActivityMapModel(),
        ["InventoryList"] = _ => new InventoryListSceneModel(),
        ["ChangeLanguage"] = _ => new ChangeLanguageModel(),
        ["CollectionHeroes"] = _ => new NamedPlaceModel(Scene.Collection, "Heroes"),
        ["CollectionGear"] = _ => new NamedPlaceModel(Scene.Collection, "Gear"),
        ["CollectionSkins"] = _ => new NamedPlaceModel(Scene.Collection, "Skins"),
        ["TeamCardSwapHeroes"] = _ => new NamedPlaceModel(Scene.TeamCardSwap, "Hero"),
        ["TeamCardSwapRelics"] = _ => new NamedPlaceModel(Scene.TeamCardSwap, "Relic"),
        ["ProfileEdit"] = _ => new NamedPlaceModel(Scene.ProfileEdit),
        ["VipDetails"] = _ => new VipDetailsModel(),
        ["HeroDetails"] = HeroDetails,
        ["AnimatedHeroDetails"] = HeroDetails,
        ["RelicDetails"] = id => Counted(Scene.RelicDetails, id, Data.Relics.ContainsKey),
        ["SkinDetails"] = id => Known(Scene.SkinDetails, id, Data.Skins.ContainsKey),
        ["ScrollRewards"] = id => Counted(Scene.ScrollDetails, id, Data.Scrolls.ContainsKey),
        ["ScrollBalance"] = id => Known(Scene.ScrollDetails, id, Data.Scrolls.ContainsKey),
        ["CatalystRewards"] = id => Counted(Scene.CatalystDetails, id, Data.Catalysts.ContainsKey),
        ["CatalystRequirement"] = id => Counted(Scene.CatalystDetails, id, Data.Catalysts.ContainsKey),
        ["CatalystBalance"] = id => Known(Scene.CatalystDetails, id, Data.Catalysts.ContainsKey),
        ["PlayerProfile"] = name => name == "" ? PlayerProfileSceneModel.ViewMyProfile() : new NamedPlaceModel(Scene.PlayerProfile, name),
        ["CampaignMap"] = id => Data.Worlds.GetValueOrDefault(id == "" ? Data.Settings.CampaignWorldId : id) is { } world
            ? new NamedPlaceModel(world.MapType == Config.WorldMapType.CampaignMap ? Scene.CampaignMap : Scene.RegionMap, world.WorldId)
            : null,
        ["World"] = id => Known(Scene.RegionMap, id, Data.Worlds.ContainsKey),
        ["Region"] = id => Known(Scene.RegionMap, id, Data.Regions.ContainsKey),
        ["DungeonQuest"] = id => Known(Scene.DungeonQuest, id, Data.DungeonQuests.ContainsKey),
        ["DownloadableScene"] = DownloadableSceneModel.For,
        ["RaidBossList"] = id => new NamedPlaceModel(Scene.RaidBossList, id),
        ["DefenderTeamGvgSetup"] = id => new NamedPlaceModel(Scene.DefenderTeamManagement, id),
        ["GachaDetails"] = id => Data.GachaOffers.ContainsKey(id) ? new GachaDetailsSceneModel(id) : null,
        ["Store"] = id => id switch
        {
            "Gem" => StoreGemsSceneModel.GemStore(),
            "Stamina" => new StoreStaminaSceneModel(),
            _ => new NamedPlaceModel(Scene.StoreCurrencies, id),
        },
        ["Leaderboard"] = id => Known(Scene.Leaderboard, id, Data.Leaderboards.ContainsKey),
        ["LeaderboardLeagueRewards"] = id => Known(Scene.LeaderboardLeagueRewards, id, Data.Leaderboards.ContainsKey),
        ["GuildLeaderboard"] = id => Known(Scene.GuildLeaderboard, id, Data.GuildLeaderboards.ContainsKey),
        ["GuildLeaderboardRewards"] = id => Known(Scene.GuildLeaderboardRewards, id, Data.GuildLeaderboards.ContainsKey),
        ["GuildLeaderboardLeagueRewards"] = id => Known(Scene.GuildLeaderboardLeagueRewards, id, Data.GuildLeaderboards.ContainsKey),
        ["GuildDetails"] = name => name != "" || InGuild ? new NamedPlaceModel(Scene.GuildDetails, name) : new GuildLandingSceneModel(),
        ["GuildLanding"] = _ => Guild(new GuildLandingSceneModel()),
        ["GuildChat"] = _ => Guild(new GuildLandingSceneModel()),
        ["GuildCreate"] = _ => Guild(Player is { UnlockedCreateGuild: true } ? new NamedPlaceModel(Scene.GuildCreateEdit) : new GuildLandingSceneModel()),
        ["GuildJoin"] = _ => Guild(Player is { UnlockedJoinGuild: true } ? new NamedPlaceModel(Scene.GuildSearch) : new GuildLandingSceneModel()),
        ["GuildEdit"] = _ => InGuild && Player!.GuildBasicInfo?.MemberType == Data.GuildSettings.GuildLeaderType ? new NamedPlaceModel(Scene.GuildCreateEdit) : new GuildLandingSceneModel(),
        ["Popup"] = id => Data.PopupMessages.ContainsKey(id) ? new PopupMessageModalModel(id) : null,
        ["TemplateAssetModal"] = id => Data.TemplatePrefabs.TryGetValue(id, out var template) ? TemplateAssetModalModel.ModelForTemplatePrefab(template) : null,
    };

    private static Config.Data Data => ConfigManager.Data;
    private static Profile.Player? Player => ProfileManager.Player;
    private static bool InGuild => Player is { InGuild: true };

    public static IReadOnlyCollection<string> Names => Places.Keys;

    /// <param name="fromScene">Where the player comes from, and what it was about: whoever buys something tells it later.</param>
    /// <returns>Null if there is no such place, or not with that argument.</returns>
    public static SceneModel? ModelForSceneLocation(string sceneLocation, Scene fromScene = Scene.Unknown, string fromInfo = "")
    {
        var parts = sceneLocation.Split('/', 2);
        var model = Places.TryGetValue(parts[0], out var place) ? place(parts.Length > 1 ? parts[1] : "") : null;
        if (model is GachaDetailsSceneModel trunk) trunk.Origin = NavigationHistory.SerializedScreenDetails($"{fromScene}", fromInfo);
        return model;
    }

    /// <summary>Shows a place as what it is: some are modals.</summary>
    public static void Open(SceneModel model)
    {
        if (IsModal(model.Scene)) ModalManager.Instance.PushModal(model);
        else SceneManager.Instance.PushScene(model);
    }

    /// <summary>For buttons on modals that lead elsewhere: the place would appear behind them.</summary>
    public static void LeaveModals()
    {
        ModalManager.Instance.ClearAllDismissibleModals();
        ModalManager.Instance.PopModal();
    }

    public static bool IsModal(Scene scene) =>
        scene is Scene.StoreGems or Scene.StoreStamina or Scene.PopupMessageModal or Scene.TemplateAssetModal || scene.ToString().EndsWith("Modal", StringComparison.Ordinal);

    private static SceneModel Guild(SceneModel otherwise) => InGuild ? new GuildChatSceneModel() : otherwise;

    /// <summary>An id, perhaps with more about it behind a slash.</summary>
    private static NamedPlaceModel? Known(Scene scene, string argument, Func<string, bool> isKnown) => isKnown(argument.Split('/')[0]) ? new(scene, argument) : null;

    /// <summary>"id/number": so many, or of that level.</summary>
    private static NamedPlaceModel? Counted(Scene scene, string argument, Func<string, bool> isKnown) =>
        argument.Split('/') is [_, var number] && long.TryParse(number, out _) ? Known(scene, argument, isKnown) : null;

    /// <summary>"hero/level" or "hero/level:awakening".</summary>
    private static NamedPlaceModel? HeroDetails(string argument)
    {
        var parts = argument.Split('/', ':');
        return parts.Length is 2 or 3 && Data.Heroes.ContainsKey(parts[0]) && parts[1..].All(part => int.TryParse(part, out _)) ? new(Scene.HeroDetails, argument) : null;
    }
}

/// <summary>A screen that is known by its name alone; its feature brings the real model.</summary>
public sealed class NamedPlaceModel(Scene scene, string argument = "") : PlaceModel(scene, scene.ToString())
{
    /// <summary>Whom or what it is to show.</summary>
    public string Argument => argument;

    public override string AnalyticsDetails => argument;
}
