using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>A dialog above the current screen, with a scrim in between.</summary>
public abstract class ModalController<T> : Controller<T>, IModalController where T : SceneModel
{
    private Routine? _refreshRoutine;

    /// <summary>The configuration revision of the last refresh.</summary>
    public int LastUsedConfig { get; set; } = -1;

    public long LastUsedPlayerVersion { get; set; } = -1;

    public virtual bool WaitForAnimatingOutSceneController => false;

    protected override void OnCreated() => ModalManager.Instance.RegisterModalController(this);

    public virtual string GetName() => "ModalController";

    public override IEnumerator RefreshAssets()
    {
        InitRefreshAssetLoader();
        yield break;
    }

    /// <param name="forced">Whether to refresh even if neither the configuration nor the profile has changed.</param>
    public virtual void OnRefresh(object? param, bool forced)
    {
        var previous = (LastUsedConfig, LastUsedPlayerVersion);
        (LastUsedConfig, LastUsedPlayerVersion) = (ConfigManager.Rev, ProfileManager.PlayerRevision);
        if (!forced && previous == (LastUsedConfig, LastUsedPlayerVersion)) return;
        _refreshRoutine?.Stop();
        _refreshRoutine = StartRoutineFast(RefreshAssetsAndLayout());
    }

    /// <summary>Override it for modals that a tap on the scrim must not close.</summary>
    public virtual void OnScrimPressedCallback()
    {
        Model.Dismissible = true;
        Analytics.Instance.AddButtonPress("ScrimDismissModalHandler", longPress: false);
        ModalManager.Instance.PopModal();
    }

    public override void BackButtonCallback() => OnScrimPressedCallback();
}
