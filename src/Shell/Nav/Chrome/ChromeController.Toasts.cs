using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Queues toasts and shows them one at a time. Taps and dismissals only mark or remove entries; the routine that
/// shows them checks for that at every step.
/// </summary>
public sealed partial class ChromeController
{
    /// <summary>The maximum number of queued toasts with <see cref="ToastInfo.IsCustom"/>.</summary>
    private const int MaxCustomToasts = 1;

    private readonly LinkedList<ToastInfo> _toasts = new();
    private bool _isShowingToasts, _toastWasTouched;
    private Routine? _showingToasts;

    /// <summary>One view for each kind of toast.</summary>
    [Set] public required ToastView[] ToastViews { get; init; }

    /// <summary>The easing curve for sliding in, from 0 to 1.</summary>
    [Set] public required Curve ToastIn { get; init; }

    /// <summary>The easing curve for sliding out, from 1 to 0.</summary>
    [Set] public required Curve ToastOut { get; init; }

    public bool ToastIsVisible { get; private set; }

    /// <summary>Queues a toast of the configuration. The server is notified when it has been shown.</summary>
    public void QueueConfigToast(string toastId)
    {
        if (_toasts.Any(toast => toast.ConfigToastId == toastId && !toast.Skip))
        {
            // Lessons ask again on each screen until the player has seen their toast.
            World.Log.Warning($"Attempting to show config toast multiple times in sequence:{toastId}");
            return;
        }
        if (ConfigManager.Data?.Toasts.GetValueOrDefault(toastId) is not { } hint)
        {
            World.Log.Error($"there is no toast \"{toastId}\"");
            return;
        }
        Enqueue(new() { Guid = "", ConfigToastId = toastId, SpriteAssetId = hint.IconAssetId, Title = hint.Title, Body = hint.Body });
    }

    public void QueueLocalToast(ToastInfo localToast)
    {
        if (localToast.ConfigToastId != "") QueueConfigToast(localToast.ConfigToastId);
        else if (!localToast.IsCustom || _toasts.Count(toast => toast.IsCustom) < MaxCustomToasts) Enqueue(localToast);
    }

    /// <summary>
    /// Shows the experience gained since the last one. Skipped if other toasts are waiting, since it would come too
    /// late.
    /// </summary>
    public void QueueXpToast()
    {
        if (_toasts.First?.Value is XpToastInfo) return;
        var player = ProfileManager.Player;
        var gained = player.GetToastableXp();
        player.SetLastToastedXp();
        if (_toasts.Count == 0) Enqueue(new XpToastInfo { XpGained = gained });
    }

    public static bool ShouldShowXpToast(SceneModel? sceneModel) =>
        sceneModel?.Interruptions.HasFlag(Interruptions.XpToasts) == true && ConfigManager.Data is { PlayerLevelCurve.Count: > 0 }
            && (ProfileManager.Player?.HasPendingXpToast() ?? false);

    // --- Taps

    public void OnToastPressed()
    {
        if (TakeTouched() is { Skip: false } toast) toast.TouchCallback?.Invoke(toast.TouchParam);
    }

    /// <summary>Swiping up dismisses the toast.</summary>
    public void OnToastSwiped(SwipeDir dir)
    {
        if (dir == SwipeDir.Up) OnToastPressed();
    }

    public void OnRaidBossButtonPressed(RaidBossToastInfo news)
    {
        if (TakeTouched() is not null) news.ButtonCallback?.Invoke(news.ButtonParam);
    }

    // --- Dismissing and holding

    /// <param name="ifVisible">Whether to dismiss only a visible toast, not a waiting one.</param>
    public void DismissToast(bool ifVisible)
    {
        if (!ifVisible || ToastIsVisible) SkipFirst(toast => !toast.Skip);
    }

    public void DismissAllConfigToasts() => SkipAll(toast => toast.ConfigToastId != "");
    public void DismissAllLocalToasts() => SkipAll(toast => toast.ConfigToastId == "");
    public void DismissAllToasts() => SkipAll(_ => true);

    /// <returns>Whether there was such a toast.</returns>
    public bool DismissLocalToastWithGuid(string guid) => guid != "" && SkipFirst(toast => toast.Guid == guid);

    /// <summary>Whether the toast is shown or queued.</summary>
    public bool HasToast(string guid) => _toasts.Any(toast => toast.Guid == guid && !toast.Skip);

    public bool HoldToast(ToastInfo toastInfo, bool hold) => HoldToast(toastInfo.Guid, hold);

    /// <returns>Whether there is such a toast.</returns>
    public bool HoldToast(string guid, bool hold)
    {
        if (guid == "" || _toasts.FirstOrDefault(toast => toast.Guid == guid) is not { } held) return false;
        held.HoldOnScreen = hold;
        // Disables taps, since they would dismiss the toast while its own control is busy.
        if (held is TemplateViewToastInfo) Array.Find(ToastViews, view => view.ToastInfo == held)?.Leave();
        return true;
    }

    /// <summary>Called when a screen closes.</summary>
    public void DismissToasts()
    {
        DismissToast(ifVisible: true);
        DismissAllConfigToasts();
    }

    /// <summary>
    /// Removes all toasts immediately, for a restart: the responses that they wait for never arrive then, and another player may sign in.
    /// </summary>
    public void ClearToasts()
    {
        _showingToasts?.Stop();
        _toasts.Clear();
    }

    // --- Showing them

    public bool ToastInfoOnTop(ToastInfo toast) => _toasts.First?.Value == toast && !toast.Skip;

    private void Enqueue(ToastInfo toast)
    {
        _toasts.AddLast(toast);
        if (!_isShowingToasts) _showingToasts = StartRoutine(ShowToasts());
    }

    private IEnumerator ShowToasts()
    {
        _isShowingToasts = true;
        try
        {
            while (_toasts.First?.Value is { } toast)
            {
                if (!IsDiscarded(toast)) yield return Present(toast);
                _toasts.Remove(toast);
                if (toast.ViewedCallback is { } viewed) yield return viewed(toast.ViewedContext);
                yield return null;
            }
        }
        finally { _isShowingToasts = false; }
    }

    private static bool IsDiscarded(ToastInfo toast) =>
        toast.Skip = toast.Skip || (toast.ShouldDiscardCallback?.Invoke(toast.ShouldDiscardContext) ?? false);

    private IEnumerator Present(ToastInfo toast)
    {
        var view = Array.Find(ToastViews, view => view.Suits(toast)) ?? throw new InvalidOperationException($"nothing shows a {toast.GetType().Name}");
        var loader = new AssetLoader("ToastAssetLoader");
        try
        {
            view.Request(toast, loader);
            yield return loader.WaitForLoad();
            if (!view.CanShow(toast, loader)) yield break;
            while (!MayShow(toast) && ToastInfoOnTop(toast)) yield return null;
            if (IsDiscarded(toast) || !ToastInfoOnTop(toast)) yield break;

            (ToastIsVisible, _toastWasTouched) = (true, false);
            view.Show(toast, loader);
            AudioManager.Instance.PlayInterface(InterfaceSound.Message);
            yield return SlideInAndOut(toast, view);
        }
        finally
        {
            ToastIsVisible = false;
            if (view.IsAlive()) view.Hide();
            loader.ReleaseAll();
        }
    }

    private static bool MayShow(ToastInfo toast)
    {
        var scenes = SceneManager.Instance;
        // Popups cover toasts.
        if (scenes.AnimatingInSceneController || scenes.AnimatingOutSceneController || PopupManager.Instance.PopupIsActive) return false;
        var scene = scenes.CurrentScene;
        return !toast.ExcludeScenes.Contains(scene) && (toast.ShowScenes.Count == 0 || toast.ShowScenes.Contains(scene));
    }

    private IEnumerator SlideInAndOut(ToastInfo toast, ToastView view)
    {
        // Moves the toast below the inset of the safe area.
        var down = 1 + (view.Rect.Height > 0 ? SafeAreaUtil.GetInsets().Top / view.Rect.Height : 0);
        for (var start = Clock.Time; Clock.Time - start < ToastIn.Length && ToastInfoOnTop(toast);)
        {
            view.Pivot = ToastIn.At((float)(Clock.Time - start)) * down;
            yield return null;
        }
        if (ToastInfoOnTop(toast))
        {
            view.Pivot = down;
            if (toast.ConfigToastId != "") TutorialManager.ReportHint(toast.ConfigToastId);
            view.DidAppear();
        }
        for (var end = Clock.Time + SecondsFor(toast); Clock.Time < end && ToastInfoOnTop(toast);) yield return null;
        while (toast.HoldOnScreen) yield return null;

        view.Leave();
        var from = view.Pivot;
        for (var start = Clock.Time; Clock.Time - start < ToastOut.Length;)
        {
            view.Pivot = from * ToastOut.At((float)(Clock.Time - start));
            yield return null;
        }
    }

    /// <summary>In game time.</summary>
    private static double SecondsFor(ToastInfo toast) => ConfigManager.Data?.Settings is not { } settings ? 3
        : toast.ConfigToastId != "" ? settings.ToastDuration : settings.InAppToastDuration;

    /// <summary>Returns the tapped toast. Each toast can only be tapped once.</summary>
    private ToastInfo? TakeTouched()
    {
        if (_toastWasTouched || !ToastIsVisible) return null;
        _toastWasTouched = true;
        var toast = _toasts.First?.Value;
        if (toast is not null) _toasts.RemoveFirst();
        return toast;
    }

    private bool SkipFirst(Func<ToastInfo, bool> which)
    {
        if (_toasts.FirstOrDefault(which) is not { } toast) return false;
        return toast.Skip = true;
    }

    private void SkipAll(Func<ToastInfo, bool> which)
    {
        foreach (var toast in _toasts.Where(which)) toast.Skip = true;
    }
}
