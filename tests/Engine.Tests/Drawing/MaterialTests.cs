using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine.Tests.Drawing;

public class MaterialTests
{
    private const string Flash = """
        uniform half4 tone;     // #ff0000
        uniform float strength; // 0.5
        half4 main(half4 color) { return half4(mix(color.rgb, tone.rgb * color.a, strength), color.a); }
        """;

    private const string Sliding = """
        uniform shader picture;
        half4 main(float2 at) { return picture.eval(at); }
        """;

    [Fact]
    public void An_effect_applies_to_all_drawables_with_its_material()
    {
        using var testCanvas = new TestCanvas();
        var material = new Material(new Effect("flash", Flash));
        var (first, second) = (testCanvas.Put<Image>(new(0, 0, 20, 20)), testCanvas.Put<Image>(new(20, 0, 20, 20)));
        first.Picture = TestCanvas.Plain(4, 4, SKColors.Blue);
        second.Color = new(0, 0, 1);
        first.Material = second.Material = material;
        testCanvas.Draw();
        Assert.Equal((0.5f, 0.5f), (MathF.Round(testCanvas[10, 10].R, 1), MathF.Round(testCanvas[30, 10].R, 1)));

        material.Set("strength", 1f);
        first.OwnMaterial.Set("tone", new Color(0, 1, 0));
        testCanvas.Draw();
        Assert.Equal((new Color(0, 1, 0), new Color(1, 0, 0)), (testCanvas[10, 10], testCanvas[30, 10]));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_texture_can_be_moved_and_repeated_under_a_drawable(bool sliced)
    {
        using var testCanvas = new TestCanvas();
        var image = testCanvas.Put<Image>(new(0, 0, 40, 40));
        image.Picture = sliced
            ? Picture.From(TestCanvas.Plain(10, 10, SKColors.Red, lowerHalf: SKColors.Blue).At(1).Image, border: new(1, 1, 1, 1))
            : TestCanvas.Plain(10, 10, SKColors.Red, lowerHalf: SKColors.Blue);
        image.Material = new Material(new Effect("sliding", Sliding));
        testCanvas.Draw();
        Assert.Equal((1f, 1f), (testCanvas[20, 30].R, testCanvas[20, 10].B));
        image.Material.SetTextureOffset("picture", new(0, 0.5f));
        testCanvas.Draw();
        Assert.Equal((1f, 1f), (testCanvas[20, 30].B, testCanvas[20, 10].R));
    }

    [Fact]
    public void Effects_apply_to_particles()
    {
        using var testCanvas = new TestCanvas();
        var sparks = testCanvas.Put<ParticleSystem>(new(0, 0, 40, 40));
        sparks.Picture = TestCanvas.Plain(10, 10, SKColors.Red, lowerHalf: SKColors.Blue);
        sparks.Rate = 0;
        sparks.Speed = 0;
        sparks.Size = 20;
        sparks.Material = new Material(new Effect("sliding", Sliding));
        sparks.Emit(1);
        testCanvas.Draw();
        Assert.Equal((1f, 1f, 0f), (testCanvas[20, 26].R, testCanvas[20, 14].B, testCanvas[20, 34].A));
        sparks.Material.SetTextureOffset("picture", new(0, 0.5f));
        testCanvas.Draw();
        Assert.Equal((1f, 1f), (testCanvas[20, 26].B, testCanvas[20, 14].R));
    }

    [Fact]
    public void Material_values_must_match_the_type_of_the_uniform()
    {
        var material = new Material(new Effect("flash", Flash));
        Assert.Equal(new Color(1, 0, 0), material.Get<Color>("tone"));
        Assert.Equal(0.5f, material.Get<float>("strength"));
        Assert.True(material.Has("tone") && !material.Has("power"));
        Assert.Contains("tone, strength", Assert.Throws<ArgumentException>(() => material.Set("power", 1f)).Message);
        Assert.Throws<ArgumentException>(() => material.Set("tone", Vector2.One));
        Assert.Throws<ArgumentException>(() => material.Set("strength", 1));
    }

    [Fact]
    public void An_effect_that_does_not_compile_reports_the_error() =>
        Assert.Contains("broken", Assert.Throws<FormatException>(() => new Effect("broken", "half4 main(half4 color) { return nothing; }")).Message);
}
