using Vantorial.Engine;

namespace QV;

/// <summary>Leads from any view of the configuration to one of the game's main screens.</summary>
public sealed class GenericNavigationButton : Component, ITemplateAssetElement
{
    public enum SceneTarget { Unknown, ActivityMap, FriendManagement, Guild, GearList, HeroBook, Inventory, MainMenu, MessageCenter, Settings, TeamManagement, VipDetails }

    [Set(Name = "sceneTarget")] public SceneTarget Target { get; set; }

    public Scene AnalyticsFromScene { get; set; }
    public string? AnalyticsFromInfo { get; set; }

    public void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.GetOrAdd<DarkenButton>().Setup(OnButtonPressed, null, AnalyticsFromInfo);

    public void OnButtonPressed(object? param)
    {
        if (Object.GetAbove<IModalController>() is not null) NavigationUtil.LeaveModals();
        if (ModelOf(Target) is { } model) SceneManager.Instance.PushSceneOrScrollToTop(model);
    }

    private static SceneModel? ModelOf(SceneTarget target) => target switch
    {
        SceneTarget.ActivityMap => new ActivityMapModel(),
        SceneTarget.FriendManagement => new FriendManagementModel(),
        SceneTarget.Guild => ProfileManager.Player is { UnlockedJoinGuild: true, InGuild: true } ? new GuildChatSceneModel() : new GuildLandingSceneModel(),
        SceneTarget.GearList => new GearListSceneModel(),
        SceneTarget.HeroBook => new HeroBookSceneModel(),
        SceneTarget.Inventory => new InventoryListSceneModel(),
        SceneTarget.MainMenu => new MainMenuSceneModel(),
        SceneTarget.MessageCenter => new MessageCenterSceneModel(),
        SceneTarget.Settings => NavigationUtil.ModelForSceneLocation("Settings"),
        SceneTarget.TeamManagement => new TeamManagementSceneModel(),
        SceneTarget.VipDetails => new VipDetailsModel(),
        _ => null,
    };
}
