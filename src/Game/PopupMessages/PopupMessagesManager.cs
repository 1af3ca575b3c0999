using QV.Config;
using QV.Protocol;

namespace QV;

/// <summary>
/// Chooses the messages for who comes to a screen: a few in a row, and then only urgent ones until some time has passed.
/// When a message may come again is decided by the server, which keeps the list of those that may not.
/// </summary>
public sealed class PopupMessagesManager : Singleton<PopupMessagesManager>
{
    private static readonly Dictionary<PopupMessageTriggerGroup, Scene[]> TriggerGroupSceneLookup = new()
    {
        // Elsewhere there are no messages at all.
        [PopupMessageTriggerGroup.Any] = [Scene.ActivityMap, Scene.CampaignMap, Scene.DungeonQuest, Scene.MainMenu, Scene.AllyMissionAllySelection, Scene.RegionMap],
        [PopupMessageTriggerGroup.StoreActivityMap] = [Scene.MainMenu, Scene.ActivityMap],
        [PopupMessageTriggerGroup.ActivityMapCampaignMapDungeonQuest] = [Scene.ActivityMap, Scene.CampaignMap, Scene.DungeonQuest, Scene.RegionMap],
        [PopupMessageTriggerGroup.DungeonQuest] = [Scene.DungeonQuest],
        [PopupMessageTriggerGroup.AllyMission] = [Scene.AllyMissionAllySelection],
        [PopupMessageTriggerGroup.ActivityMapCampaignMap] = [Scene.ActivityMap, Scene.CampaignMap, Scene.RegionMap],
        [PopupMessageTriggerGroup.ActivityMap] = [Scene.ActivityMap],
        [PopupMessageTriggerGroup.CampaignMap] = [Scene.CampaignMap, Scene.RegionMap],
    };

    /// <summary>Shown, but not on the server's list yet. One that never gets there shows once in each run of the game.</summary>
    private readonly HashSet<string> _pendingBlacklist = [];

    private DateTime _lastShownDateTime = DateTime.MinValue;
    private int _shownCount;

    private static Data Data => ConfigManager.Data;

    /// <summary>Whether messages may be shown that can wait.</summary>
    public bool RateLimitCanShow =>
        _shownCount < Data.PopupMessageSettings.GlobalQueueMax
        || (ServerTimeManager.Instance.GetUTC() - _lastShownDateTime).TotalSeconds >= Data.PopupMessageSettings.GlobalQueueCooldownSeconds;

    /// <summary>In the order in which they are to be seen.</summary>
    public List<PopupMessage> GetNextPopupMessages(SceneRecord sceneRecord)
    {
        if (TheQuorvikManager.Instance.BlockPopups || !IsTriggerGroup(PopupMessageTriggerGroup.Any, sceneRecord.Model.Scene)) return [];
        var canWait = RateLimitCanShow;
        var next = GetActivePopupMessages()
            .Where(message => (message.Instant || canWait) && ShouldShowPopupMessage(message, sceneRecord))
            .OrderByDescending(message => message.Instant).ThenBy(message => message.DisplayOrder)
            .Take(Data.PopupMessageSettings.GlobalQueueMax).ToList();
        World.Log.Info($"PopupMessages:{string.Concat(next.Select(message => $"\n\t{message.PopupMessageId}").DefaultIfEmpty("\n\tNone"))}");
        return next;
    }

    /// <summary>All that the player may see now, wherever he is.</summary>
    public List<PopupMessage> GetActivePopupMessages()
    {
        var blacklist = ProfileManager.Player?.PopupMessagesBlacklist ?? [];
        return [.. from message in Data.PopupMessages.Values
                   where !blacklist.Contains(message.PopupMessageId) && !_pendingBlacklist.Contains(message.PopupMessageId) && Gate2Helpers.ShouldShow(message.Gate2)
                   select message];
    }

    public static bool ShouldShowPopupMessage(PopupMessage message, SceneRecord sceneRecord) =>
        IsTriggerGroup(message.TriggerGroup, sceneRecord.Model.Scene)
        && (string.IsNullOrEmpty(message.TriggerContext) || message.TriggerContext == GetTriggerContext(sceneRecord));

    public static bool IsTriggerGroup(PopupMessageTriggerGroup triggerGroup, Scene scene) =>
        TriggerGroupSceneLookup.TryGetValue(triggerGroup, out var scenes) && scenes.Contains(scene);

    /// <summary>Which quest or mission the screen is about; null for screens without one.</summary>
    public static string? GetTriggerContext(SceneRecord sceneRecord) =>
        sceneRecord.Model.Scene is Scene.DungeonQuest or Scene.AllyMissionAllySelection ? sceneRecord.Model.AnalyticsDetails : null;

    /// <summary>For every message that the player gets to see, whoever opened it.</summary>
    public void SetMessageShown(string popupMessageId)
    {
        _lastShownDateTime = ServerTimeManager.Instance.GetUTC();
        _shownCount++;
        // The server tells only what is new on its list.
        if (ProfileManager.Player?.PopupMessagesBlacklist?.Contains(popupMessageId) != true) _pendingBlacklist.Add(popupMessageId);
        ThriftServer.Instance.Send(new ShownPopupMessageRequest(popupMessageId), muteError: true);
    }

    /// <summary>The server confirms ids by listing them: then the local copies can go.</summary>
    protected override void OnCreated() => ProfileManager.Instance.Updated += changes => _pendingBlacklist.ExceptWith(changes.PopupMessagesBlacklist ?? []);
}
