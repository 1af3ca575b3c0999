using Vantorial.Engine;

namespace QV;

/// <summary>Links in the label beside it open the social link of the configuration whose id they carry.</summary>
public sealed class TextLinkHarness : AbstractInteractiveItemHandler
{
    protected override void OnClick(PointerEvent data)
    {
        if (Object.Need<Label>().LinkAt(data.Position) is not { } id || ConfigManager.Data is not { } config) return;
        if (config.SocialLinks.TryGetValue(id, out var link)) World.Service<Device>().OpenAddress(link.Url);
    }

    protected override void OnLongPress() { }
    protected override void OnPointerUp(PointerEvent data) { }
    protected override void OnPointerDown(PointerEvent data) { }
    protected override void OnSwipe(SwipeDir dir) { }
    protected override void OnClickHint(bool inside) { }
}
