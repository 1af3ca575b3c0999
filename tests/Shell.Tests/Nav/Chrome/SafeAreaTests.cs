using Vantorial.Engine;

namespace QV.Tests;

public sealed class SafeAreaTests : TestWorld
{
    [Theory]
    [InlineData(0, 0, 1080, 2340, 0, 0, 0, 0)]
    [InlineData(0, 0, 1080, 2250, 0, 26.6, 0, 0)]
    [InlineData(40, 0, 1040, 2340, 11.9, 0, 0, 0)]
    [InlineData(0, 60, 1080, 2280, 0, 0, 17.7, 0)]
    // Includes areas for another resolution and areas larger than the screen.
    [InlineData(0, 0, 1440, 3120, 0, 0, 0, 0)]
    [InlineData(0, 0, 1200, 2340, 0, 0, 0, 0)]
    public void Safe_area_insets_are_in_units_at_any_resolution(
        float x, float y, float width, float height, double left, double top, double bottom, double right)
    {
        (World.Screen.Width, World.Screen.Height) = (1080, 2340);
        World.Service<SafeAreaUtil>().DeviceArea = new(x, y, width, height);
        var insets = SafeAreaUtil.GetInsets();
        Assert.Equal([left, top, bottom, right], new[] { insets.Left, insets.Top, insets.Bottom, insets.Right }.Select(inset => Math.Round(inset, 1)));
    }
}
