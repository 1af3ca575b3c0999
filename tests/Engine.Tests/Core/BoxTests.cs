using System.Numerics;

namespace Vantorial.Engine.Tests.Core;

public class BoxTests
{
    [Theory]
    [InlineData("3 3, 3 5, 5 5, 5 3", "3 3, 3 5, 5 5, 5 3")] // Inside.
    [InlineData("-9 -9, -9 20, 20 20, 20 -9", "0 0, 0 10, 10 10, 10 0")] // Covers the box.
    [InlineData("5 -5, 15 5, 5 15, -5 5", "0 0, 10 0, 10 10, 0 10")] // Touches its corners.
    [InlineData("5 -2, 12 5, 5 12, -2 5", "0 3, 3 0, 7 0, 10 3, 10 7, 7 10, 3 10, 0 7")] // All four corners are cut off.
    [InlineData("20 0, 30 0, 30 9", "")] // Outside.
    public void Clips_polygons(string polygon, string expected)
    {
        var corners = new Vector2[8];
        var count = Parse(polygon, corners);
        var clipped = new Box(0, 0, 10, 10).Clip(corners, count);
        Assert.Equal(expected.Length == 0 ? [] : Parse(expected).Order(),
            corners[..clipped].Select(static corner => (MathF.Round(corner.X, 3), MathF.Round(corner.Y, 3))).Distinct().Order());
    }

    private static int Parse(string polygon, Vector2[] into)
    {
        var places = Parse(polygon);
        for (var i = 0; i < places.Length; i++) into[i] = new(places[i].X, places[i].Y);
        return places.Length;
    }

    private static (float X, float Y)[] Parse(string polygon) =>
        [.. polygon.Split(", ").Select(static corner => corner.Split(' ')).Select(static parts => (float.Parse(parts[0]), float.Parse(parts[1])))];
}
