using Vantorial.Engine;

namespace QV;

/// <summary>For buttons of views that the configuration words: takes away what lies above the screen.</summary>
public abstract class DismissHandler : StackActionHandler, ITemplateAssetElement
{
    public Scene AnalyticsFromScene { get; set; }
    public string? AnalyticsFromInfo { get; set; }

    public virtual void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) { }

    protected void LogTap()
    {
        var name = GetType().Name;
        NavigationHistory.Current.AddButtonPress(name, longPress: false);
        NavigationHistory.Current.NavigationButtonPress(AnalyticsFromScene.ToString(), AnalyticsFromInfo ?? "", name);
    }
}

/// <summary>The modal on top, if it may go.</summary>
public sealed class DismissModalHandler : DismissHandler
{
    protected override void OnClick(PointerEvent data)
    {
        if (ModalManager.Instance.ModalController is null) return;
        LogTap();
        ModalManager.Instance.PopModal();
    }
}

/// <summary>All modals that may go.</summary>
public sealed class DismissAllModalsHandler : DismissHandler
{
    protected override void OnClick(PointerEvent data)
    {
        if (ModalManager.Instance.ModalController is not null) LogTap();
        ModalManager.Instance.ClearAllDismissibleModals();
    }
}

/// <summary>The toast that shows: one tap, one toast.</summary>
public sealed class DismissToastHandler : DismissHandler
{
    private bool _pressed;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) => _pressed = false;

    protected override void OnClick(PointerEvent data)
    {
        if (_pressed) return;
        _pressed = true;
        LogTap();
        ChromeManager.Instance.Chrome!.DismissToast(ifVisible: false);
    }
}
