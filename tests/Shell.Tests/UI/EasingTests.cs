namespace QV.Tests.UI;

public sealed class EasingTests
{
    [Fact]
    public void Every_curve_begins_at_its_start_and_ends_at_its_end()
    {
        foreach (var type in Enum.GetValues<PennerEasingFunctionType>())
        {
            var curve = PennerEasingFunctions.GetFunction(type);
            Assert.Equal(type.ToString(), curve.Method.Name);
            Assert.Equal(10, curve(0, 10, 5, 2), 0.003f);
            Assert.Equal(15, curve(2, 10, 5, 2), 0.003f);
        }
    }

    [Theory]
    [InlineData(PennerEasingFunctionType.QuadEaseInOut, 0.5f, 0.5f)]
    [InlineData(PennerEasingFunctionType.QuadEaseOutIn, 0.25f, 0.375f)]
    [InlineData(PennerEasingFunctionType.QuadEaseOut, 0.5f, 0.75f)]
    [InlineData(PennerEasingFunctionType.CubicEaseOut, 0.5f, 0.875f)]
    [InlineData(PennerEasingFunctionType.QuartEaseInOut, 0.75f, 0.96875f)]
    [InlineData(PennerEasingFunctionType.QuintEaseInOut, 0.25f, 0.015625f)]
    [InlineData(PennerEasingFunctionType.ExpoEaseIn, 0.5f, 0.03125f)]
    [InlineData(PennerEasingFunctionType.BounceEaseOut, 1.5f / 2.75f, 0.75f)]
    [InlineData(PennerEasingFunctionType.BackEaseOut, 0.58f, 1.1f)]
    [InlineData((PennerEasingFunctionType)41, 0.3f, 0.3f)]
    public void Curves_pass_their_known_points(PennerEasingFunctionType type, float t, float value) =>
        Assert.Equal(value, PennerEasingFunctions.GetFunction(type)(t, 0, 1, 1), 0.0005f);

    [Theory]
    [InlineData(PennerEasingFunctionType.QuadEaseIn, 0.25f, 0.5f)]
    [InlineData(PennerEasingFunctionType.Linear, 0.3f, 0.3f)]
    [InlineData(PennerEasingFunctionType.CubicEaseOut, 1.2f, 1f)]
    public void The_progress_for_a_value_is_found(PennerEasingFunctionType type, float value, float moment) =>
        Assert.Equal(moment, PennerEasingFunctions.ApproximateFunction(type, value, 16, 0.00001f), 0.001f);
}
