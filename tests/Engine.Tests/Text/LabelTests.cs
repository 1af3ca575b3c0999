using Vantorial.Engine.Tests.Drawing;

namespace Vantorial.Engine.Tests.Text;

public sealed class LabelTests : IDisposable
{
    private readonly TestCanvas _testCanvas = new(100);

    public void Dispose() => _testCanvas.Dispose();

    private Label Put(string text, float width = 200, float height = 40)
    {
        var label = _testCanvas.Put<Label>(new(20, 20, width, height));
        (label.Text, label.FontSize, label.Weight) = (text, 30, 800);
        return label;
    }

    /// <summary>Counts the pixels of the window.</summary>
    private int Count(Func<Color, bool> which)
    {
        _testCanvas.Draw();
        return Enumerable.Range(0, 320 * 100).Count(i => which(_testCanvas[i % 320, i / 320]));
    }

    [Fact]
    public void A_character_without_a_font_shows_a_placeholder_box()
    {
        Put("\u0378");
        Assert.True(Count(pixel => pixel.A > 0.5f) > 30);
    }

    [Fact]
    public void Setting_the_same_text_does_not_trigger_a_layout()
    {
        var label = Put("moon");
        var layout = label.Layout;
        label.Text = new string("moon".ToCharArray());
        Assert.Same(layout, label.Layout);
        label.Text = "sun";
        Assert.NotSame(layout, label.Layout);
    }

    private sealed class German : TextHooks
    {
        public string? Moon = "Mond";
        public override string? Localize(Label label) => label.Key == "MOON" ? Moon : null;
        public override string Rewrite(string text) => text.Replace('|', '\'');
    }

    [Fact]
    public void Text_hooks_apply_to_every_text()
    {
        var hooks = new German();
        _testCanvas.World.Provide<TextHooks>(hooks);
        var label = new SceneObject("label", _testCanvas.Page).Add(new Label { Text = "it|s" });
        Assert.Equal("it's", label.Text);
        label.Key = "MOON";
        Assert.Equal("Mond", label.Text);
        hooks.Moon = "Luna";
        Assert.Equal("Luna", label.Text);
        hooks.Moon = null;
        Assert.Equal(("it's", true), (label.Text, label.NeedsLocalizedString));
        hooks.Moon = "Mond";
        label.Text = "mine";
        Assert.Equal(("mine", true), (label.Text, label.DoNotLocalize));
    }

    [Fact]
    public void Copies_of_a_translated_label_follow_the_language()
    {
        var hooks = new German();
        _testCanvas.World.Provide<TextHooks>(hooks);
        var label = new SceneObject("label", _testCanvas.Page).Add(new Label { Text = "Moon", Key = "MOON" });
        var copy = label.Object.Copy().Need<Label>();
        Assert.Equal(("Mond", "Moon"), (copy.Text, copy.SceneText));
        hooks.Moon = null;
        Assert.Equal("Moon", copy.Text);
    }

    [Fact]
    public void A_label_asks_for_the_size_of_its_text()
    {
        var label = Put("one two three", 60);
        var line = label.GetPreferredSize();
        Assert.True(line.X > 100 && label.GetPreferredSize(60) is { X: <= 60.1f } wrapped && wrapped.Y > 1.9f * line.Y);
        label.Text = "one";
        Assert.True(label.GetPreferredSize().X < 60 && label.GetPreferredSize(60).Y == line.Y);
    }

    [Fact]
    public void The_outline_does_not_show_through_translucent_letters()
    {
        var label = Put("III");
        (label.Outline, label.OutlineColor, label.Drop) = (3, Color.Black, 2);
        Assert.True(Count(pixel => pixel is { R: > 0.9f, A: > 0.9f }) > 50);
        label.Color = Color.White.WithAlpha(0.5f);
        Assert.True(Count(pixel => pixel is { R: > 0.97f, A: > 0.47f and < 0.53f }) > 50);
    }

    [Fact]
    public void Gradient_and_markup_colours_use_the_opacity_of_the_label()
    {
        var label = Put("<color=#ff0000>II</color>II");
        label.Gradient = new(new(0, 0, 1), new(0, 0, 1), new(0, 1, 0), new(0, 1, 0));
        Assert.True(Count(pixel => pixel is { R: > 0.95f, B: < 0.05f }) > 20);
        Assert.True(Count(pixel => pixel is { R: < 0.05f, B: > 0.6f }) > 5 && Count(pixel => pixel is { R: < 0.05f, G: > 0.6f }) > 5);
        label.Color = new(1, 1, 0, 0.5f);
        Assert.Equal((0, 0), (Count(pixel => pixel.A > 0.53f), Count(pixel => pixel.B > 0.05f)));
        Assert.True(Count(pixel => pixel.R > 0.95f) > 20);
    }

    [Fact]
    public void A_clipped_text_stays_within_its_box()
    {
        var label = Put("MMMMMMMMMMMM", 50);
        label.Wraps = false;
        Assert.True(RightEnd() > 100);
        label.Overflow = TextOverflow.Clip;
        Assert.InRange(RightEnd(), 65, 70);

        int RightEnd()
        {
            _testCanvas.Draw();
            return Enumerable.Range(0, 320 * 100).Where(i => _testCanvas[i % 320, i / 320].A > 0).Max(i => i % 320);
        }
    }

    [Fact]
    public void An_unchanged_text_allocates_nothing()
    {
        var label = Put("<u>Who</u> <color=#ff0000>lit</color> it?");
        label.Outline = 2;
        label.Drop = 1;
        label.Glow = 4;
        label.Color = new(1, 1, 1, 0.7f);
        label.Gradient = new(Color.White, Color.White, Color.Black, Color.Black);
        var same = new string(label.Text.ToCharArray());
        for (var i = 0; i < 20; i++) _testCanvas.Draw();
        Assert.Equal(0, Allocations.Of(() =>
        {
            for (var i = 0; i < 100; i++)
            {
                label.Text = same;
                _testCanvas.Draw();
            }
        }));
    }
}
