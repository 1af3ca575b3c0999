using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class PopupMessageActivityMapButton : PopupMessagePlaceButton
{
    protected override SceneModel PlaceOf(string subject) => new ActivityMapModel();
}

public sealed class PopupMessagePlayDungeonButton : PopupMessagePlaceButton
{
    [Set, TemplateSymbol(TemplateSymbolType.DungeonQuest)] public string DungeonQuestId { get; set; } = "";

    protected override string Subject => DungeonQuestId;
    protected override SceneModel? PlaceOf(string subject) => NavigationUtil.ModelForSceneLocation($"DungeonQuest/{subject}");
}

public sealed class PopupMessagePlayAllyMissionButton : PopupMessagePlaceButton
{
    [Set, TemplateSymbol(TemplateSymbolType.AllyMission)] public string AllyMissionId { get; set; } = "";

    protected override string Subject => AllyMissionId;
    protected override SceneModel PlaceOf(string subject) => new NamedPlaceModel(Scene.AllyMissionAllySelection, subject);
}

public sealed class PopupMessagePlayRaidBossButton : PopupMessagePlaceButton
{
    [Set, TemplateSymbol(TemplateSymbolType.RaidBoss)] public string RaidBossActivityId { get; set; } = "";

    protected override string Subject => RaidBossActivityId;
    protected override SceneModel? PlaceOf(string subject) => NavigationUtil.ModelForSceneLocation($"RaidBossList/{subject}");
}

public sealed class PopupMessageGachaButton : PopupMessagePlaceButton
{
    [Set, TemplateSymbol(TemplateSymbolType.GachaOffer)] public string GachaOfferId { get; set; } = "";

    protected override string Subject => GachaOfferId;
    protected override SceneModel? PlaceOf(string subject) => NavigationUtil.ModelForSceneLocation($"GachaDetails/{subject}", Scene.PopupMessageModal, MessageId);
}

public sealed class PopupMessageGemStoreButton : PopupMessagePlaceButton
{
    protected override string AnalyticsName => "PopupGemStoreButton";
    protected override SceneModel? PlaceOf(string subject) => NavigationUtil.ModelForSceneLocation("Store/Gem");
}

public sealed class PopupMessageStaminaStoreButton : PopupMessagePlaceButton
{
    protected override string AnalyticsName => "PopupStaminaStoreButton";
    protected override SceneModel? PlaceOf(string subject) => NavigationUtil.ModelForSceneLocation("Store/Stamina");
}

/// <summary>To the tab of guilds, as far as the player has come there.</summary>
public sealed class PopupMessageGuildButton : PopupMessageButton
{
    protected override void Press(string subject)
    {
        LogWayTo($"{(ProfileManager.Player is { InGuild: true } ? Scene.GuildChat : Scene.GuildLanding)}");
        NavigationUtil.LeaveModals();
        ChromeManager.Instance.Chrome!.TabBar.GoToGuildRoot();
    }
}

/// <summary>Opens a web page. The message stays.</summary>
public sealed class PopupMessageUrlButton : PopupMessageButton
{
    [Set, TemplateSymbol(TemplateSymbolType.URL)] public string TargetUrl { get; set; } = "";

    protected override string Subject => TargetUrl;

    protected override void Press(string subject)
    {
        LogWayTo("", subject);
        World.Service<Device>().OpenAddress(subject);
    }
}

/// <summary>On to the next message.</summary>
public sealed class PopupMessageDismissButton : PopupMessageButton
{
    protected override void Press(string subject) => ModalManager.Instance.PopModal();
}
