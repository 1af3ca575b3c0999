/*
 * Checks the text format of curves and the eases by comparing values at chosen times, with one row
 * of data for each rule of the format.
 */
namespace Vantorial.Engine.Tests.Motion;

public class CurveTests
{
    /// <summary>
    /// A way such as linear shapes the stretch from its key to the next, and times outside the keys
    /// give the nearest end value. Here in is cubic: 0.5 cubed is 0.125. Four numbers add slopes;
    /// slopes of 1 between the keys give the straight line, hence 0.3 at 0.3.
    /// </summary>
    [Theory]
    [InlineData("0 1, 2 3", -1, 1)]
    [InlineData("0 1, 2 3", 1, 2)]
    [InlineData("0 1, 2 3", 9, 3)]
    [InlineData("0 0 linear, 1 4", 0.25, 1)]
    [InlineData("0 0 in, 1 1", 0.5, 0.125)]
    [InlineData("0 0 out, 1 1", 0.5, 0.875)]
    [InlineData("0 0 step, 1 5", 0.99, 0)]
    [InlineData("0 0 step, 1 5", 1, 5)]
    [InlineData("0 0, 1 1 linear, 2 3", 1.5, 2)]
    [InlineData("0 0 0 1, 1 1 1 0", 0.3, 0.3)]
    public void A_curve_is_interpolated_as_written(string text, float time, float value) =>
        Assert.Equal(value, Curve.Parse(text).At(time), 1e-5f);

    /// <summary>
    /// The rows are a text without keys, a time without a value, an unknown way and keys that go
    /// back in time.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("1")]
    [InlineData("0 0 slowly, 1 1")]
    [InlineData("1 0, 0 1")]
    public void Invalid_curves_are_rejected(string text) => Assert.False(Curve.TryParse(text, null, out _));

    [Theory]
    [InlineData("linear"), InlineData("in"), InlineData("out"), InlineData("inOut"), InlineData("backIn"), InlineData("backOut"), InlineData("bounce"),
        InlineData("elastic")]
    public void Every_ease_goes_from_0_to_1(string name)
    {
        var ease = Ease.Parse(name);
        Assert.Equal(0, ease.At(0), 0.001f);
        Assert.Equal(1, ease.At(1), 0.001f);
    }
}
