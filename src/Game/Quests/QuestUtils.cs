using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>
/// Finds quests that have started or are completed, shows their messages, and claims those that need no press. The server
/// tracks which messages the player has seen.
/// </summary>
public static class QuestUtils
{
    private const string QuestModalStartFormat = "QuestStart-{0}", QuestModalEndFormat = "QuestEnd-{0}";

    /// <summary>Screens on which neither messages nor rewards of quests appear.</summary>
    private static readonly HashSet<Scene> ExcludedIncomingScenes =
        [Scene.LoadingScreen, Scene.BattleTraversal, Scene.MissionSuccess, Scene.FortunesFavor, Scene.GachaResults, Scene.GachaResultsModern];

    /// <summary>The messages that the player hasn't seen yet, by ascending priority. Null without quests.</summary>
    public static ChangedQuestInfoResult? ChangedQuestInfos => Tracked.QuestInfoResult;

    private static Tracker Tracked => World.Current.Service<Tracker>();

    // --- Changes

    /// <summary>Compares the quests of the updated profile with the previous ones.</summary>
    public static void UpdateQuestInfos(OrderedMap<string, QuestInfo>? quests)
    {
        var tracked = Tracked;
        var (known, previous) = (tracked.Known, tracked.QuestInfoResult);
        tracked.Known = quests is null ? null : [.. quests.Keys];
        tracked.QuestInfoResult = null;
        if (quests is null) return;

        var (completed, started) = (new Dictionary<string, QuestInfo>(), new Dictionary<string, QuestInfo>());
        foreach (var (id, info) in quests)
        {
            // Quests that were removed from the configuration have no messages.
            if (info.Status == QuestStatus.Completed || info.Quest is not { } quest) continue;
            var isNew = known?.Contains(id) != true;
            if (!isNew && info.Progress >= quest.Quantity)
            {
                if (info.ModalState != QuestModalState.ViewedComplete) completed[id] = info;
            }
            else if (info.ModalState == QuestModalState.NotViewed) started[id] = info;
        }
        foreach (var waiting in previous is null ? [] : previous.ModalQuestsStarted.Concat(previous.ToastQuestsStarted))
            if (quests.GetValueOrDefault(waiting.QuestId) is { ModalState: QuestModalState.NotViewed, Quest: { } quest } info && info.Progress < quest.Quantity)
                started[info.QuestId] = info;

        tracked.QuestInfoResult = new(Of(completed, isEnd: true, QuestNotificationType.Modal), Of(started, isEnd: false, QuestNotificationType.Modal),
            Of(completed, isEnd: true, QuestNotificationType.Toast), Of(started, isEnd: false, QuestNotificationType.Toast));

        static List<QuestInfo> Of(Dictionary<string, QuestInfo> infos, bool isEnd, QuestNotificationType type)
        {
            var list = infos.Values.Where(info => (isEnd ? info.Quest!.EndMessageNotificationType : info.Quest!.StartMessageNotificationType) == type
                && MessageOf(info.Quest, isEnd).Asset is not null).ToList();
            list.Sort(SortQuestInfoByPriority);
            return list;
        }
    }

    public static int SortQuestInfoByPriority(QuestInfo a, QuestInfo b) =>
        a.Quest!.Priority.CompareTo(b.Quest!.Priority) is not 0 and var order ? order : string.CompareOrdinal(a.QuestId, b.QuestId);

    /// <summary>Forgets the quests of the former session, which may have belonged to another player.</summary>
    internal static void Reset() => (Tracked.Known, Tracked.QuestInfoResult, Tracked.LastUsedPlayerRevision) = (null, null, -1);

    // --- Messages

    /// <summary>The contents of a pack are revealed first.</summary>
    public static bool CanShowQuestModalOnScene(SceneModel model) =>
        model is GachaResultsModel results ? results.IsRevealed : CanShowQuestModalOnScene(model.Scene);
    public static bool CanShowQuestModalOnScene(Scene scene) => !ExcludedIncomingScenes.Contains(scene);

    /// <summary>Returns the next message that opens as a modal, and removes it from the list. Null if there is none.</summary>
    public static TemplateAssetModalModel? ModelForQuestModal() => ModelForChangedQuestInfoResult(ChangedQuestInfos, removeFromList: true);

    /// <summary>Completed quests come before new ones. Waiting toasts count as seen with the modal.</summary>
    /// <returns>Null if there is none, or if another one is open.</returns>
    public static TemplateAssetModalModel? ModelForChangedQuestInfoResult(ChangedQuestInfoResult? result, bool removeFromList)
    {
        if (result is not { HasModals: true } || !ChromeManager.Instance.IsInitialized || ModalManager.Instance.ModalStack.Exists(IsQuestMessage)) return null;
        var isEnd = result.ModalQuestsCompleted.Count > 0;
        var list = isEnd ? result.ModalQuestsCompleted : result.ModalQuestsStarted;
        var (info, states) = (list[0], StatesOfToasts(result));
        states[info.QuestId] = isEnd ? QuestModalState.ViewedComplete : QuestModalState.ViewedStart;
        if (removeFromList) list.RemoveAt(0);

        var (asset, templates, prefetch) = MessageOf(info.Quest!, isEnd);
        var model = TemplateAssetModalModel.ModelForAsset(asset, templates, prefetch);
        (model.AppearAnimation, model.DisappearAnimation) = (TemplateAssetModalModel.Animation.Scale, TemplateAssetModalModel.Animation.Scale);
        model.ModalSetupLayoutCallback = () => SetQuestSeen(states);
        model.UniqueId = string.Format(isEnd ? QuestModalEndFormat : QuestModalStartFormat, info.QuestId);
        return model;

        static bool IsQuestMessage(SceneRecord record) =>
            record.Model is TemplateAssetModalModel { RemoveFromStack: false } other && other.UniqueId.StartsWith("Quest", StringComparison.Ordinal);
    }

    /// <summary>Shows one modal, or else one toast. Ends when the player has closed the modal; a toast is only queued.</summary>
    /// <param name="callback">Gets whether a modal, and whether a toast was shown.</param>
    public static IEnumerator ShowQuestStartCompleteOverlays(ChangedQuestInfoResult? result, Action<bool, bool> callback)
    {
        if (result is null || !ChromeManager.Instance.IsInitialized)
        {
            callback(false, false);
            yield break;
        }
        if (result.HasToasts || ModelForChangedQuestInfoResult(result, removeFromList: false) is not null)
            while (ModalManager.Instance.ModalIsActive) yield return null;

        // The profile may have changed in the meantime.
        if (ModelForQuestModal() is { } modal)
        {
            yield return ModalManager.Instance.PushInsertModal(modal);
            callback(true, false);
        }
        else if (ChangedQuestInfos is { HasToasts: true } now)
        {
            ChromeManager.Instance.Chrome.QueueLocalToast(ToastFor(now));
            callback(false, true);
        }
        else callback(false, false);
    }

    /// <summary>Tells the server that the player has seen these messages.</summary>
    public static IEnumerator SetQuestSeen(object? context)
    {
        yield return ThriftServer.Instance.Send(new QuestModalViewedRequest((OrderedMap<string, QuestModalState>)context!));
    }

    /// <summary>Like <see cref="SetQuestSeen"/>, but doesn't wait.</summary>
    public static void TouchCallback(object? context) => ThriftServer.Instance.Send(new QuestModalViewedRequest((OrderedMap<string, QuestModalState>)context!));

    /// <summary>Whether a waiting toast has become pointless, since its quest is claimed or gone.</summary>
    public static bool DismissStartedQuestInfoToast(object? context) =>
        ProfileManager.Player?.Quests?.GetValueOrDefault(((QuestInfo)context!).QuestId) is null or { Status: QuestStatus.Completed };

    /// <inheritdoc cref="DismissStartedQuestInfoToast"/>
    public static bool DismissCompletedQuestInfoToast(object? context) => DismissStartedQuestInfoToast(context);

    /// <summary>One toast stands for all: that of the completed quest with the highest priority value, or else of a new one.</summary>
    private static TemplateViewToastInfo ToastFor(ChangedQuestInfoResult result)
    {
        var isEnd = result.ToastQuestsCompleted.Count > 0;
        var info = (isEnd ? result.ToastQuestsCompleted : result.ToastQuestsStarted)[^1];
        var (asset, templates, prefetch) = MessageOf(info.Quest!, isEnd);
        var states = StatesOfToasts(result);
        return new()
        {
            Asset = asset!, TemplateIds = templates, TemplatePrefetch = prefetch, ExcludeScenes = [.. ExcludedIncomingScenes],
            ShouldDiscardCallback = isEnd ? DismissCompletedQuestInfoToast : DismissStartedQuestInfoToast, ShouldDiscardContext = info,
            ViewedCallback = SetQuestSeen, ViewedContext = states, TouchCallback = TouchCallback, TouchParam = states,
        };
    }

    private static (Asset? Asset, List<string> Templates, List<TemplatePrefetch> Prefetch) MessageOf(Quest quest, bool isEnd) => isEnd
        ? (quest.EndMessageAsset, quest.EndMessageTemplateIds ?? [], quest.EndMessageTemplatePrefetch ?? [])
        : (quest.StartMessageAsset, quest.StartMessageTemplateIds ?? [], quest.StartMessageTemplatePrefetch ?? []);

    private static OrderedMap<string, QuestModalState> StatesOfToasts(ChangedQuestInfoResult result)
    {
        var states = new OrderedMap<string, QuestModalState>();
        foreach (var info in result.ToastQuestsCompleted) states[info.QuestId] = QuestModalState.ViewedComplete;
        foreach (var info in result.ToastQuestsStarted) states[info.QuestId] = QuestModalState.ViewedStart;
        return states;
    }

    // --- Claims

    /// <summary>Returns how many listed quests are completed but not claimed yet.</summary>
    public static int CountClaimable() =>
        ProfileManager.Player?.Quests?.Values.Count(static quest =>
            quest.Quest?.Priority >= 0 && QuestVisibility.ResultForQuestMode(QuestVisibility.Mode.Claimable, quest)) ?? 0;

    /// <param name="ignoreSceneModel">Whether to claim on any screen.</param>
    public static bool CanAutoClaimQuestsDuringTransition(SceneModel? model, IReadOnlyList<SceneRecord> modals, bool ignoreSceneModel)
    {
        if (!ignoreSceneModel && (model is null || !CanShowQuestModalOnScene(model))) return false;
        return ProfileManager.Player?.Quests?.Values.Any(static quest => quest.AutoClaimable) == true
            && !modals.Any(static modal => modal.Model is QuestClaimModalModel { RemoveFromStack: false });
    }

    public static bool CanAutoClaimQuests(IReadOnlyList<SceneRecord> modals) => CanAutoClaimQuestsDuringTransition(null, modals, ignoreSceneModel: true);

    /// <summary>Claims all quests that need no press, at most once for each revision of the profile.</summary>
    /// <param name="callback">Gets whether a modal was shown, and whether something was claimed.</param>
    public static IEnumerator AutoClaimQuests(Action<bool, bool> callback)
    {
        var ids = TakeAutoClaimable();
        if (ids.Count == 0)
        {
            callback(false, false);
            yield break;
        }
        var claim = ThriftServer.Instance.Send(new QuestClaimAllRequest(ids));
        yield return claim;
        var shown = QuestClaimModalModel.Presented(claim.Payload?.Results);
        if (shown.Count > 0) ModalManager.Instance.PushModal(QuestClaimModalModel.RewardsWithQuestClaimResults(shown));
        callback(shown.Count > 0, true);
    }

    /// <summary>Claims them too, and returns the modal that shows the rewards. Null if there is nothing to show.</summary>
    public static QuestClaimModalModel? ModelForAutoClaimQuestsReward()
    {
        var ids = TakeAutoClaimable();
        if (ids.Exists(QuestClaimModalModel.IsPresented)) return QuestClaimModalModel.RewardsWithQuestIds(ids);
        if (ids.Count > 0) ThriftServer.Instance.Send(new QuestClaimAllRequest(ids));
        return null;
    }

    /// <summary>Whether the current revision of the profile was not used for an automatic claim yet.</summary>
    internal static bool HasNewRevision => Tracked.LastUsedPlayerRevision != ProfileManager.PlayerRevision;

    private static List<string> TakeAutoClaimable()
    {
        if (!HasNewRevision) return [];
        var ids = ProfileManager.Player?.Quests?.Values.Where(static quest => quest is { AutoClaimable: true, Available: true })
            .Select(static quest => quest.QuestId).ToList() ?? [];
        if (ids.Count > 0) Tracked.LastUsedPlayerRevision = ProfileManager.PlayerRevision;
        return ids;
    }

    /// <summary>The quests whose messages the player still has to see.</summary>
    public sealed record ChangedQuestInfoResult(List<QuestInfo> ModalQuestsCompleted, List<QuestInfo> ModalQuestsStarted, List<QuestInfo> ToastQuestsCompleted,
        List<QuestInfo> ToastQuestsStarted)
    {
        public bool HasModals => ModalQuestsCompleted.Count > 0 || ModalQuestsStarted.Count > 0;
        public bool HasToasts => ToastQuestsCompleted.Count > 0 || ToastQuestsStarted.Count > 0;
    }

    private sealed class Tracker
    {
        /// <summary>The ids of the profile's quests at the last update.</summary>
        public HashSet<string>? Known { get; set; }

        public ChangedQuestInfoResult? QuestInfoResult { get; set; }
        public long LastUsedPlayerRevision { get; set; } = -1;
    }
}
