namespace QV;

/// <summary>Screens of the tabs, as far as others have to name them. Each moves to its feature when that is built.</summary>
public abstract class PlaceModel(Scene scene, string navigationBarContext, NavigationBarLayout navigationBarLayout = NavigationBarLayout.TitleOnly) : SceneModel
{
    public override Scene Scene => scene;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar | ChromeLayout.TabButtonsBar;
    public override NavigationBarLayout NavigationBarLayout => navigationBarLayout;
    public override string NavigationBarContext => navigationBarContext;
}

/// <summary>All screens of the team share one bar.</summary>
public abstract class TeamPlaceModel(Scene scene) : PlaceModel(scene, "TEAMS_HEROES_INVENTORY_BAR", NavigationBarLayout.SegmentedBar);

public sealed class TeamManagementSceneModel() : TeamPlaceModel(Scene.TeamManagement);

public sealed class SkinListSceneModel() : TeamPlaceModel(Scene.SkinList)
{
    public Profile.Player? Player { get; init; }
}

public sealed class GearListSceneModel() : TeamPlaceModel(Scene.GearList);
public sealed class HeroBookSceneModel() : TeamPlaceModel(Scene.HeroBook);
public sealed class InventoryListSceneModel() : TeamPlaceModel(Scene.InventoryList);

public abstract class InboxPlaceModel(Scene scene) : PlaceModel(scene, "MESSAGES_FRIENDS_BAR", NavigationBarLayout.SegmentedBar);

public sealed class MessageCenterSceneModel() : InboxPlaceModel(Scene.MessageCenter);
public sealed class FriendManagementModel() : InboxPlaceModel(Scene.FriendManagement);
public sealed class ActivityMapModel() : PlaceModel(Scene.ActivityMap, "ACTIVITY_MAP");
public sealed class GuildChatSceneModel() : PlaceModel(Scene.GuildChat, "GUILD_CHAT");
public sealed class GuildLandingSceneModel() : PlaceModel(Scene.GuildLanding, "GUILD_LANDING");

public sealed class PlayerProfileSceneModel() : PlaceModel(Scene.PlayerProfile, "PLAYER_PROFILE")
{
    public static PlayerProfileSceneModel ViewMyProfile() => new();
}

public sealed class VipDetailsModel() : PlaceModel(Scene.VipDetails, "VIP_DETAILS", NavigationBarLayout.VipTitleOnly)
{
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.VipBgTile();
}

public sealed class StoreStaminaSceneModel() : PlaceModel(Scene.StoreStamina, "");

public sealed class StoreGemsSceneModel() : PlaceModel(Scene.StoreGems, "")
{
    public static StoreGemsSceneModel GemStore() => new();
}

public sealed class GachaDetailsSceneModel(string gachaOfferId) : PlaceModel(Scene.GachaDetails, "GACHA_DETAILS")
{
    public string GachaOfferId => gachaOfferId;

    /// <summary>The screen that led here, and what it was about.</summary>
    public string Origin { get; set; } = "";

    public override string AnalyticsDetails => gachaOfferId;
}
