using Vantorial.Engine.Tests.Layout;

namespace Vantorial.Engine.Tests.Input;

public sealed class ButtonTests : IDisposable
{
    private readonly Page _page = new();

    [Fact]
    public void A_button_raises_OnClick_for_each_tap_unless_disabled()
    {
        var taps = 0;
        var button = _page.Add(60, 20);
        button.Add<Image>();
        button.Add<Button>().OnClick.Add(() => taps++);
        _page.World.Tap(button);
        _page.World.Tap(button);
        button.Need<Button>().Disabled = true;
        _page.World.Tap(button);
        Assert.Equal(2, taps);
    }

    public void Dispose() => _page.Dispose();
}
