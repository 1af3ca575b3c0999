using System.Numerics;
using QV.Tests.UI;
using Vantorial.Engine;

namespace QV.Tests.Effects;

public sealed class MaterialTests : PageTest
{
    private Image Picture(string effect, SceneObject? parent = null)
    {
        var picture = new SceneObject("picture", parent ?? Page);
        return picture.Add(new Image { Material = World.Service<Assets>().Get<Material>(effect) });
    }

    [Fact]
    public void The_offset_of_a_scrolling_texture_stays_in_range()
    {
        var picture = Picture("effects/picture");
        picture.Object.Add(new AnimateUVs { UvPerSecond = new(0.5f, -0.25f) });
        Frames(64);
        Assert.Equal(new Vector2(0.5f, 0.75f), picture.Material!.GetTextureOffset("picture"));
        Frames(64);
        Assert.Equal(new Vector2(0, 0.5f), picture.Material!.GetTextureOffset("picture"));
        Assert.Equal(Vector2.Zero, World.Service<Assets>().Get<Material>("effects/picture").GetTextureOffset("picture"));
    }

    [Theory]
    [InlineData(0, 0, 0, 1, 1)]
    [InlineData(0.25f, 0.25f, 0.25f, 0.75f, 0.75f)]
    [InlineData(0.5f, 0.5f, 0.5f, 0.5f, 0.5f)]
    [InlineData(1, 0, 0.5f, 0.5f, 0.5f)]
    [InlineData(3, 0, 0.5f, 0.5f, 0.5f)]
    public void A_texture_is_interpolated_between_two_rectangles(float progress, float x, float y, float width, float height)
    {
        var picture = Picture("effects/reveal");
        var slide = picture.Object.Add(new SlideUV { Progress = progress, Phases = [new(0, 0, 1, 1), new(0.5f, 0.5f, 0.5f, 0.5f), new(0, 0.5f, 0.5f, 0.5f)] });
        slide.UpdateUVs();
        var (scale, offset) = (picture.Material!.GetTextureScale("_FadeTex"), picture.Material.GetTextureOffset("_FadeTex"));
        Assert.Equal(0, (new Vector2(x, y) * scale + offset).Length(), 0.001f);
        Assert.Equal(0, (new Vector2(x + width, y + height) * scale + offset - Vector2.One).Length(), 0.001f);
    }

    [Fact]
    public void A_texture_is_not_shrunk_beyond_the_limit()
    {
        var picture = Picture("effects/reveal");
        picture.Object.Add(new SlideUV { Phases = [new(0.5f, 0.5f, 0.01f, 0.01f)] }).UpdateUVs();
        Assert.Equal(new Vector2(16), picture.Material!.GetTextureScale("_FadeTex"));
    }

    [Fact]
    public void A_part_copies_the_material_values_of_its_owner()
    {
        var owner = Picture("effects/flash");
        owner.OwnMaterial.Set("tone", new Color(1, 0, 0));
        owner.OwnMaterial.Set("strength", 0.2f);
        var stranger = Picture("effects/flash", owner.Object);
        var part = Picture("effects/flash", stranger.Object);
        (owner.Object.Tag, part.Object.Tag) = ("hero", "hero");
        part.Object.Add(new CopyMaterialProperties
        {
            Properties = [new() { Name = "tone", Type = ShaderPropertyType.Color }, new() { Name = "strength", Type = ShaderPropertyType.Vector },
                new() { Name = "unknown" }],
        });
        Assert.Equal((new Color(1, 0, 0), 0.7f), (part.Material!.Get<Color>("tone"), part.Material.Get<float>("strength")));
        Assert.Equal("Error: Could not copy property strength from flash to flash", Assert.Single(Lines));
    }

    [Fact]
    public void A_panel_renders_its_camera_at_its_own_size_and_fades_in()
    {
        (World.Screen.Width, World.Screen.Height) = (640, 1384);
        var camera = new SceneObject("camera", layout: false).Add<Camera>();
        var panel = Place("panel", 10, 10, 100, 50);
        var image = panel.Add<RawImage>();
        panel.Add(new RenderToPanel { Cameras = [camera], FadeInTime = 0.5f });
        Assert.False(camera.Enabled);
        Frames(2);
        Assert.Equal((200, 100, true, image.Texture), (camera.Target!.Width, camera.Target.Height, camera.Enabled, camera.Target.Picture));
        Assert.InRange(image.Color.A, 0, 0.01f);
        var first = camera.Target;
        Frames(40);
        Assert.Equal((1f, first), (image.Color.A, camera.Target));
        panel.Rect.SetDimensionsWithCurrentAnchors(50, 50);
        Frames();
        Assert.Equal(100, camera.Target.Width);
        panel.Destroy();
        Frames();
        Assert.Equal((null, false), (camera.Target, camera.Enabled));
    }
}
