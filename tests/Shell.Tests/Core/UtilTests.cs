/*
 * Tests the general helpers in Util and its extension methods: rounding, loose conversions,
 * colours, times, versions, paths in the scene tree and texture matrices. Most are pure functions,
 * so the tests are tables of inputs and results that share no state. Many rows fix what happens at
 * the limits, such as overflow, NaN or text that can't be parsed, where each method has its own
 * fallback value. Only the tree test needs a world, which it creates and disposes itself.
 */
using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests.Core;

public sealed class UtilTests
{
    /// <summary>
    /// Halves go to the even neighbour, so 2.5 gives 2 and 3.5 gives 4. Values beyond the range of
    /// a long stop at its limits instead of wrapping.
    /// </summary>
    [Theory]
    [InlineData(2.5, 2)]
    [InlineData(3.5, 4)]
    [InlineData(-2.5, -2)]
    [InlineData(-1.6, -2)]
    [InlineData(1e19, long.MaxValue)]
    [InlineData(-1e19, long.MinValue)]
    public void Rounding_is_half_to_even_and_saturates(double value, long rounded) => Assert.Equal(rounded, Util.Round(value));

    [Fact]
    public void Numbers_are_clamped()
    {
        Assert.Throws<ArithmeticException>(() => Util.Floor(double.NaN));
        // With the limits reversed the upper one wins: 5 is raised to 10 and then cut to 0.
        Assert.Equal(0, Util.Clamp(5, 10, 0));
        // A power of two stays as it is, and zero gives 1. Above 2^31 the next power doesn't fit
        // in 32 bits, and the result is 0.
        Assert.Equal([1u, 1, 8, 1u << 31, 0], new uint[] { 0, 1, 5, 1u << 31, (1u << 31) + 1 }.Select(Util.NextPowerOf2));
        Assert.Equal((7, 2), (Util.Max([2, 7, 5]), Util.Min([2, 7, 5])));
        // Blending colours stops at the end colour, but blending numbers continues past it.
        Assert.Equal(Color.Black, Util.Lerp(Color.White, Color.Black, 1.5f));
        Assert.Equal(1.5f, Util.Lerp(0, 1, 1.5f));
    }

    [Fact]
    public void Only_tiny_values_count_as_zero()
    {
        // The tolerance is relative to the size of the values, so next to zero even a difference
        // of 1e-9 counts.
        Assert.False(Util.NearlyEqual(0, 1e-6f, 1e-6f));
        Assert.True(Util.NearlyEqual(1, 1 + 1e-7f, 1e-6f));
        Assert.False(Util.NearlyEquald(1e-9, 0, 1e-6));
    }

    /// <summary>
    /// An unsupported type gives the smallest integer, but text that isn't a number gives 0, so
    /// callers can tell the two apart. A long keeps only its low 32 bits: 0x1_0000_0007 becomes 7.
    /// </summary>
    [Theory]
    [InlineData(null, int.MinValue)]
    [InlineData(true, int.MinValue)]
    [InlineData("12", 12)]
    [InlineData("x", 0)]
    [InlineData(2.5f, 2)]
    [InlineData(0x1_0000_0007L, 7)]
    public void Values_of_any_type_convert_to_integers(object? value, int number) => Assert.Equal(number, Util.ObjectToInt(value));

    /// <summary>
    /// Unlike the integer conversion, this gives negative infinity both for unreadable text and for
    /// unsupported types.
    /// </summary>
    [Theory]
    [InlineData("1,000.5", 1000.5f)]
    [InlineData("abc", float.NegativeInfinity)]
    [InlineData(3L, 3f)]
    [InlineData(true, float.NegativeInfinity)]
    public void Values_of_any_type_convert_to_floats(object? value, float number) => Assert.Equal(number, Util.ObjectToFloat(value));

    [Fact]
    public void Overlaying_a_table_merges_common_entries()
    {
        var dest = new Hashtable { ["a"] = new Hashtable { ["x"] = 1, ["y"] = 2 }, ["b"] = 3 };
        // Tables on both sides are merged, so "x" survives and "y" becomes 9. Where only the
        // source has a table, it replaces the old value 3.
        Util.DeepCover(new Hashtable { ["a"] = new Hashtable { ["y"] = 9 }, ["b"] = new Hashtable() }, dest);
        Assert.Equal(1, ((Hashtable)dest["a"]!)["x"]);
        Assert.Equal(9, ((Hashtable)dest["a"]!)["y"]);
        Assert.IsType<Hashtable>(dest["b"]);
    }

    [Fact]
    public void Texts_have_their_known_digest() => Assert.Equal("900150983cd24fb0d6963f7d28e17f72", Util.MD5HexDigest("abc"));

    /// <summary>
    /// The number sign is optional on reading, and alpha is written only if the colour isn't
    /// opaque. Characters that aren't hexadecimal digits count as 0.
    /// </summary>
    [Theory]
    [InlineData("#FF8000", "#FF8000")]
    [InlineData("FF8000FF", "#FF8000")]
    [InlineData("#ff800080", "#FF800080")]
    [InlineData("G0G0G0", "#000000")]
    public void Colours_survive_formatting_and_parsing(string text, string written) =>
        Assert.Equal(written, Util.ColorToString(Util.StringToColor(text)));

    [Fact]
    public void Colour_channels_are_truncated_and_short_texts_rejected()
    {
        // 0.5 * 255 is 127.5, which is cut to 127, or 7F.
        Assert.Equal("#FF7F00", Util.ColorToString(new(1, 0.5f, 0)));
        Assert.ThrowsAny<Exception>(() => Util.StringToColor("#10"));
        var corners = Util.StringToGradient("#FF0000, 00FF00,0000FF , #FFFFFF");
        Assert.Equal("#FF0000, #00FF00, #0000FF, #FFFFFF", Util.GradientToString(corners));
    }

    [Fact]
    public void A_colour_survives_conversion_to_HSL_and_back()
    {
        // Blue lies at 240 of 360 degrees, hence the hue of 2/3.
        Assert.Equal(new Vector4(2 / 3f, 1, 0.5f, 1), new Color(0, 0, 1).GetHSL());
        var color = new Color(0.2f, 0.7f, 0.4f, 0.5f);
        var back = Util.ColorFromHSL(color.GetHSL());
        Assert.True(Vector3.Distance(new(color.R, color.G, color.B), new(back.R, back.G, back.B)) < 1e-5f && back.A == 0.5f);
        // Grey has no saturation, so turning its hue changes nothing.
        Assert.Equal(new Color(0.5f, 0.5f, 0.5f), new Color(0.5f, 0.5f, 0.5f).HueShift(new(1, 0, 0)));
    }

    /// <summary>
    /// A millisecond has 10,000 ticks, and halves go to the even number: 1.5 and 2.5 both give 2,
    /// and 0.5 gives 0.
    /// </summary>
    [Theory]
    [InlineData(15_000, 2)]
    [InlineData(25_000, 2)]
    [InlineData(5_000, 0)]
    public void Times_round_to_the_nearest_millisecond(long ticks, long milliseconds) =>
        Assert.Equal(milliseconds, DateTime.UnixEpoch.AddTicks(ticks).MillisecondsSinceEpoch());

    /// <summary>
    /// The parts compare like digits after a decimal point: 2 against 10 counts as 20 against 10,
    /// which gives 10. Version 1.2 therefore ranks above 1.10, and callers should use only the sign
    /// of the result.
    /// </summary>
    [Theory]
    [InlineData("1.2.3", "1.2.3", 0)]
    [InlineData("1.2", "1.3", -1)]
    [InlineData("1.2", "1.10", 10)]
    public void Version_components_compare_as_decimals(string a, string b, int order) => Assert.Equal(order, a.CompareVersion(b));

    [Fact]
    public void The_depth_in_a_tree_is_counted_from_any_root()
    {
        using var world = new World(new ManualTime());
        var house = new SceneObject("house");
        var room = new SceneObject("room", house);
        var chair = new SceneObject("chair", room);
        // The path includes the root it is counted from, while the depth of a direct child is 1.
        Assert.Equal("room/chair", Util.TransformHierarchyPath(chair.Transform, room.Transform));
        Assert.Equal((1, 2), (Util.TransformHierarchyDepth(room.Transform, house.Transform), Util.TransformHierarchyDepth(chair.Transform, house.Transform)));
        Assert.Same(house.Transform, Util.TransformHierarchyAncestor(chair.Transform, 2));
        // Asking for more levels than the tree has gives null instead of an exception.
        Assert.Null(Util.TransformHierarchyAncestor(chair.Transform, 9));
        Assert.Same(chair, Util.FindObjectChild(house, at => at.Name[0] == 'c'));
    }

    [Fact]
    public void A_texture_is_translated_first_and_then_scaled_around_the_pivot()
    {
        var matrix = Util.TextureTransformMatrix(new(0.5f, 0.5f), new(2, 2), new(0.1f, 0));
        // The origin moves to 0.1 and then halves its distance to the pivot: 0.5 - 0.4 / 2 = 0.3.
        // Scaling first would give 0.35. A scale of 2 thus shrinks the coordinates by half.
        Assert.True(Vector3.Distance(new(0.3f, 0.25f, 0), Vector3.Transform(new(0, 0, 0), matrix)) < 1e-5f);
    }
}
