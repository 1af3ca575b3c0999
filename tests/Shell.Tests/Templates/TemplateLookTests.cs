using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV.Tests.Templates;

public sealed class TemplateLookTests : TemplateTest
{
    [Theory]
    [InlineData("<\"x\": 10, \"scale\":2>", 10, 0, 2, 2, 0)]
    [InlineData("\"scale\":2,\"scale_y\":1", 0, 0, 2, 1, 0)]
    [InlineData("\"roll\": -30.5 \"y\":-7", 0, -7, 1, 1, -30.5f)]
    [InlineData("\"width\": 5", 0, 0, 1, 1, 0)]
    [InlineData("", 0, 0, 1, 1, 0)]
    public void A_text_sets_position_rotation_and_scale_of_an_object(string text, float x, float y, float width, float height, float turn)
    {
        var part = Part(new TemplateAssetTransform { TransformString = text });
        Setup();
        Assert.Equal((x, y), (part.Transform.LocalPosition.X, part.Transform.LocalPosition.Y));
        Assert.Equal(new Vector3(width, height, width), part.Transform.LocalScale);
        Assert.Equal(turn, part.Transform.Turn, 3);
        Assert.Equal(text.Contains("width") ? ["Error: Could not parse AssetTransform parameter: width (\"width\": 5)"] : [], Errors);
    }

    [Theory]
    [InlineData("<>")]
    [InlineData("<\"x\": 10,\"scale\": 2>")]
    [InlineData("<\"yaw\": 20,\"pitch\": 10,\"roll\": -30>")]
    [InlineData("<\"y\": -1.5,\"scale_x\": 2,\"scale_z\": 3>")]
    public void A_transform_is_written_in_the_format_that_is_parsed(string text)
    {
        var part = Part(new TemplateAssetTransform());
        part.StringToTransform(text);
        Assert.Equal(text, part.TransformToString());
    }

    [Fact]
    public void A_colour_applies_to_the_first_drawable_and_to_a_picture_that_loads_later()
    {
        Words("sale", "paint=#ff000080");
        var image = Part(new Image());
        var label = image.Object.Add(new Label());
        image.Object.Add(new TemplateAssetColor { ColorString = "{paint}" });
        var late = Part(new Image()).Object;
        var picture = late.Add<AsyncImage>();
        late.Add(new TemplateAssetColor { ColorString = "00ff00" });
        picture.Setup(null, "pictures/icons/gem");
        Setup("sale");
        Assert.Equal((new Color(1, 0, 0, 128 / 255f), Color.White), (image.Color, label.Color));
        Until(() => late.Get<Image>()!.Color == new Color(0, 1, 0));
    }

    [Fact]
    public void A_label_keeps_the_original_text_of_its_template()
    {
        Words("one", "price=5; letters=#ff0000, #00ff00, #0000ff, #ffffff");
        Words("two", "price=7; letters=#ffffff, #ffffff, #ffffff, #ffffff");
        var label = Part(new Label { Text = "{price} or {price}" });
        label.Object.Add<TemplateAssetText>();
        var gradient = label.Object.Add(new TemplateAssetTextGradient { FontGradientString = "{letters}" });
        Setup("one");
        Assert.Equal(("5 or 5", "#FF0000, #00FF00, #0000FF, #FFFFFF"), (label.Text, gradient.GradientToString()));
        Setup("two");
        Assert.Equal("7 or 7", label.Text);
    }

    [Fact]
    public void Preloaded_pictures_frames_and_effects_are_shown_and_empty_ones_are_disabled()
    {
        Asset("grey", "effects/grey");
        Load((TemplateSymbolType.Sprite, "icons/gem"), (TemplateSymbolType.FontMaterial, "grey"));
        Words("full", "picture=icons/gem; rarity=3");
        Words("empty", "picture=; rarity=");
        var image = Part(new Image());
        image.Object.Add(new TemplateAssetImage { ImageAssetId = "{picture}" });
        var frame = Part(new Image());
        frame.Object.Add(new TemplateAssetSmallFrame { Rarity = "{rarity}" });
        var label = Part(new Label());
        label.Object.Add(new TemplateAssetTextMaterial { FontAssetId = "grey" });
        Setup("full");
        Assert.Equal((true, true, "grey"), (image.Enabled, image.Picture is not null, Path.GetFileName(label.Material!.Effect.Name)));
        Assert.Same(ChromeCardManager.SmallRarityFrames[2], frame.Picture);
        Setup("empty");
        Assert.Equal((false, true), (image.Enabled, image.Picture is null));
        Assert.Same(ChromeCardManager.SmallRarityFrames[0], frame.Picture);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Empty_sizes_keep_their_defaults()
    {
        var element = Part(new LayoutElement { MinWidth = 5, PreferredWidth = 50, PreferredHeight = 20, Priority = 3 });
        element.Object.Add(new TemplateAssetLayoutElement { PreferredWidth = "80.5", PreferredHeight = "", LayoutPriority = "" });
        Setup();
        Assert.Equal((-1, 80.5f, 20, 3), (element.MinWidth, element.PreferredWidth, element.PreferredHeight, element.Priority));
    }

    [Fact]
    public void A_figure_keeps_its_animation_and_is_not_replaced_by_itself()
    {
        Asset("tansy", "figures/heroes/r2_fire_warden/figure");
        Load((TemplateSymbolType.Skeleton, "tansy"));
        var figure = Part(new Figure());
        figure.Object.Add(new TemplateAssetSkeleton { SkeletonAssetId = "tansy" });
        figure.Object.Add(new TemplateAssetSkeletonAnimation { AnimationName = "ATTACK" });
        Setup();
        World.Run();
        Assert.Equal("attack", figure.Animation, ignoreCase: true);
        figure.Play(figure.Data!.Animations.First(animation => !animation.Name.Equals("attack", StringComparison.OrdinalIgnoreCase)).Name);
        Setup();
        World.Run();
        Assert.Equal("attack", figure.Animation, ignoreCase: true);
        Assert.Empty(Errors);
    }

    /// <param name="steps">Set-ups, and seconds to wait: "30; 1.2s; 20".</param>
    /// <param name="bars">The front and the rear layer after each step, in percent.</param>
    [Theory]
    [InlineData(true, false, "30; 0.6s; 0.4s; 20; 0.3s; 0.1s; 20; 50", "30/100 30/65 30/30 20/30 20/25 20/20 20/20 50/100")]
    [InlineData(false, false, "30; 50; 0.35s; 0.15s; 10", "30/30 30/50 40/50 50/50 0/10")]
    [InlineData(false, true, "25", "75/75")]
    public void A_bars_change_is_visible_immediately_and_the_other_layer_follows(bool decreasing, bool inverse, string steps, string bars)
    {
        var (fill, bleed) = (Part(new Image()), Part(new Image()));
        Part(new TemplateAssetBleedBar
        {
            FillCurrent = "{now}",
            FillMax = "100",
            FillImage = fill,
            BleedImage = bleed,
            Decreasing = decreasing,
            Inverse = inverse
        });
        var shown = new List<string>();
        foreach (var step in steps.Split("; "))
        {
            if (step.EndsWith('s')) Frames((int)Math.Round(float.Parse(step[..^1]) * 100), 0.01);
            else
            {
                Words("bar", $"now={step}");
                Setup("bar");
            }
            shown.Add($"{fill.FillAmount * 100:0}/{bleed.FillAmount * 100:0}");
        }
        Assert.Equal(bars, string.Join(' ', shown));
    }

    [Theory]
    [InlineData("5", "0", 1)]
    [InlineData("0", "0", 0)]
    [InlineData("what", "10", 0)]
    public void A_bar_without_a_maximum_is_full_above_zero(string current, string max, float fill)
    {
        var image = Part(new Image());
        Part(new TemplateAssetBleedBar { FillCurrent = current, FillMax = max, FillImage = image, BleedImage = Part(new Image()) });
        Setup();
        Assert.Equal(fill, image.FillAmount);
    }
}
