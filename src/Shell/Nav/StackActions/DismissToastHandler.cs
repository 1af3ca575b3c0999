using Vantorial.Engine;

namespace QV;

/// <summary>Dismisses the visible toast. Each tap dismisses only one.</summary>
public sealed class DismissToastHandler : DismissHandler
{
    private bool _pressed;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) => _pressed = false;

    protected override void OnClick(PointerEvent data)
    {
        if (_pressed) return;
        _pressed = true;
        LogTap();
        ChromeManager.Instance.Chrome.DismissToast(ifVisible: false);
    }
}
