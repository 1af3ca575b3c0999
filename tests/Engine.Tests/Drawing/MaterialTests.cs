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
    public void An_effect_changes_the_colours_of_all_that_share_its_material()
    {
        using var easel = new Easel();
        var material = new Material(new Effect("flash", Flash));
        var (first, second) = (easel.Put<Image>(new(0, 0, 20, 20)), easel.Put<Image>(new(20, 0, 20, 20)));
        first.Picture = Easel.Plain(4, 4, SKColors.Blue);
        second.Color = new(0, 0, 1);
        first.Material = second.Material = material;
        easel.Draw();
        Assert.Equal((0.5f, 0.5f), (MathF.Round(easel[10, 10].R, 1), MathF.Round(easel[30, 10].R, 1)));

        material.Set("strength", 1f);
        first.OwnMaterial.Set("tone", new Color(0, 1, 0));
        easel.Draw();
        Assert.Equal((new Color(0, 1, 0), new Color(1, 0, 0)), (easel[10, 10], easel[30, 10]));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_texture_can_be_moved_and_repeated_under_a_drawable(bool sliced)
    {
        using var easel = new Easel();
        var image = easel.Put<Image>(new(0, 0, 40, 40));
        image.Picture = sliced
            ? Picture.From(Easel.Plain(10, 10, SKColors.Red, lowerHalf: SKColors.Blue).At(1).Image, border: new(1, 1, 1, 1))
            : Easel.Plain(10, 10, SKColors.Red, lowerHalf: SKColors.Blue);
        image.Material = new Material(new Effect("sliding", Sliding));
        easel.Draw();
        Assert.Equal((1f, 1f), (easel[20, 30].R, easel[20, 10].B));
        image.Material.SetTextureOffset("picture", new(0, 0.5f));
        easel.Draw();
        Assert.Equal((1f, 1f), (easel[20, 30].B, easel[20, 10].R));
    }

    [Fact]
    public void Particles_too_are_painted_through_an_effect()
    {
        using var easel = new Easel();
        var sparks = easel.Put<ParticleSystem>(new(0, 0, 40, 40));
        (sparks.Picture, sparks.Rate, sparks.Speed, sparks.Size) = (Easel.Plain(10, 10, SKColors.Red, lowerHalf: SKColors.Blue), 0, 0, 20);
        sparks.Material = new Material(new Effect("sliding", Sliding));
        sparks.Emit(1);
        easel.Draw();
        Assert.Equal((1f, 1f, 0f), (easel[20, 26].R, easel[20, 14].B, easel[20, 34].A));
        sparks.Material.SetTextureOffset("picture", new(0, 0.5f));
        easel.Draw();
        Assert.Equal((1f, 1f), (easel[20, 26].B, easel[20, 14].R));
    }

    [Fact]
    public void Values_have_the_type_that_the_effect_gives_them()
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
    public void An_effect_that_does_not_compile_says_why() =>
        Assert.Contains("broken", Assert.Throws<FormatException>(() => new Effect("broken", "half4 main(half4 color) { return nothing; }")).Message);
}
