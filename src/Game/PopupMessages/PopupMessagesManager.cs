using System.Collections;
using QV.Config;
using QV.Protocol;

namespace QV;

/// <summary>
/// Selects the messages to show on a screen: a few in a row, and then only urgent ones until a waiting time has
/// passed. The server decides when a message may be repeated, and keeps a blacklist of those that may not.
/// </summary>
public sealed class PopupMessagesManager : Singleton<PopupMessagesManager>
{
    private static readonly Dictionary<PopupMessageTriggerGroup, Scene[]> TriggerGroupSceneLookup = new()
    {
        // Other screens show no messages.
        [PopupMessageTriggerGroup.Any] = [Scene.ActivityMap, Scene.CampaignMap, Scene.DungeonQuest, Scene.MainMenu,
            Scene.AllyMissionAllySelection, Scene.RegionMap],
        [PopupMessageTriggerGroup.StoreActivityMap] = [Scene.MainMenu, Scene.ActivityMap],
        [PopupMessageTriggerGroup.ActivityMapCampaignMapDungeonQuest] = [Scene.ActivityMap, Scene.CampaignMap, Scene.DungeonQuest, Scene.RegionMap],
        [PopupMessageTriggerGroup.DungeonQuest] = [Scene.DungeonQuest],
        [PopupMessageTriggerGroup.AllyMission] = [Scene.AllyMissionAllySelection],
        [PopupMessageTriggerGroup.ActivityMapCampaignMap] = [Scene.ActivityMap, Scene.CampaignMap, Scene.RegionMap],
        [PopupMessageTriggerGroup.ActivityMap] = [Scene.ActivityMap],
        [PopupMessageTriggerGroup.CampaignMap] = [Scene.CampaignMap, Scene.RegionMap],
    };

    /// <summary>
    /// Messages that were shown but are not on the server's blacklist yet. If the server never adds one, it is shown
    /// once per session.
    /// </summary>
    private readonly HashSet<string> _pendingBlacklist = [];

    private DateTime _lastShownDateTime = DateTime.MinValue;
    private int _shownCount;

    private static Data Data => ConfigManager.Data;

    /// <summary>Whether non-urgent messages may be shown.</summary>
    public bool RateLimitCanShow =>
        _shownCount < Data.PopupMessageSettings.GlobalQueueMax
        || (ServerTimeManager.Instance.GetUTC() - _lastShownDateTime).TotalSeconds >= Data.PopupMessageSettings.GlobalQueueCooldownSeconds;

    /// <summary>Returns the messages in display order.</summary>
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

    /// <summary>Returns all messages that the player may see now, on any screen.</summary>
    public List<PopupMessage> GetActivePopupMessages()
    {
        var blacklist = ProfileManager.Player?.PopupMessagesBlacklist ?? [];
        return [.. from message in Data.PopupMessages.Values
                   where !blacklist.Contains(message.PopupMessageId) && !_pendingBlacklist.Contains(message.PopupMessageId)
                       && Gate2Helpers.ShouldShow(message.Gate2)
                   select message];
    }

    public static bool ShouldShowPopupMessage(PopupMessage message, SceneRecord sceneRecord) =>
        IsTriggerGroup(message.TriggerGroup, sceneRecord.Model.Scene)
        && (string.IsNullOrEmpty(message.TriggerContext) || message.TriggerContext == GetTriggerContext(sceneRecord));

    public static bool IsTriggerGroup(PopupMessageTriggerGroup triggerGroup, Scene scene) =>
        TriggerGroupSceneLookup.TryGetValue(triggerGroup, out var scenes) && scenes.Contains(scene);

    /// <summary>Returns the id of the quest or mission that the screen shows, or null.</summary>
    public static string? GetTriggerContext(SceneRecord sceneRecord) =>
        sceneRecord.Model.Scene is Scene.DungeonQuest or Scene.AllyMissionAllySelection ? sceneRecord.Model.AnalyticsDetails : null;

    /// <summary>Call it for every message that is shown, whoever opened it.</summary>
    public void SetMessageShown(string popupMessageId)
    {
        _lastShownDateTime = ServerTimeManager.Instance.GetUTC();
        _shownCount++;
        // The server only sends changes to the blacklist.
        if (ProfileManager.Player?.PopupMessagesBlacklist?.Contains(popupMessageId) != true) _pendingBlacklist.Add(popupMessageId);
        StartRoutine(Report(popupMessageId));
    }

    /// <summary>
    /// Forgets what was shown in the former session, which may have belonged to another player. The server knows the messages that the player has closed.
    /// </summary>
    internal void Reset()
    {
        _pendingBlacklist.Clear();
        (_lastShownDateTime, _shownCount) = (DateTime.MinValue, 0);
    }

    /// <summary>
    /// Waits until the player has closed the message, and the story that its button may have opened. If the game ends before, the message is shown again.
    /// </summary>
    private static IEnumerator Report(string popupMessageId)
    {
        while (ModalManager.Instance.ModalIsActive) yield return null;
        // A restart signs out and closes all modals. The message is shown again then.
        if (ThriftServer.Instance.IsAuthenticated) ThriftServer.Instance.Send(new ShownPopupMessageRequest(popupMessageId), muteError: true);
    }

    /// <summary>The server has confirmed these ids, so the local copies can go.</summary>
    protected override void OnCreated() => ProfileManager.Instance.Updated += changes => _pendingBlacklist.ExceptWith(changes.PopupMessagesBlacklist ?? []);
}
