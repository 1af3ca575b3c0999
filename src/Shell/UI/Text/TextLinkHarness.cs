using Vantorial.Engine;

namespace QV;

/// <summary>Makes the links in the label beside it open: web addresses, or ids of configured social links.</summary>
public sealed class TextLinkHarness : AbstractInteractiveItemHandler
{
    protected override void OnClick(PointerEvent data)
    {
        if (Object.Need<Label>().LinkAt(data.Position) is not { } id) return;
        if (VntPlugins.CanOpenUrlImpl(id)) URLHelper.OpenURL(id);
        else if (ConfigManager.Data?.SocialLinks.GetValueOrDefault(id) is { } link) URLHelper.OpenURL(link.Url);
    }

    protected override void OnLongPress() { }
    protected override void OnPointerUp(PointerEvent data) { }
    protected override void OnPointerDown(PointerEvent data) { }
    protected override void OnSwipe(SwipeDir dir) { }
    protected override void OnClickHint(bool inside) { }
}
