using System.Numerics;
using Vantorial.Engine;

namespace Vantorial.Engine.Tests.Text;

public sealed class TextTests : IDisposable
{
    private readonly World _world = new(new ManualTime());

    public void Dispose() => _world.Dispose();

    private TextLayout LayOut(string text, float width = float.PositiveInfinity, float height = float.PositiveInfinity, TextStyle? style = null) =>
        new(_world.Service<Fonts>(), text, style ?? new TextStyle { Size = 10, Align = LayoutAlign.UpperLeft }, new(width, height));

    [Fact]
    public void Words_wrap_at_spaces_and_long_ones_between_their_letters()
    {
        var one = LayOut("paper theatre");
        var two = LayOut("paper theatre", one.Size.X - 1);
        Assert.Equal((1, 2), (one.LineCount, two.LineCount));
        Assert.True(two.Size.X < one.Size.X && Math.Abs(two.Size.Y - 2 * one.Size.Y) < 0.01f);
        var narrow = LayOut("paperpapertheatre", 20);
        Assert.True(narrow.LineCount > 2 && narrow.Size.X <= 20);
        Assert.Equal(3, LayOut("a\n\nb").LineCount);
        Assert.Equal(2, LayOut("剪纸剧院剪纸剧院", LayOut("剪纸剧院剪").Size.X).LineCount);
    }

    [Fact]
    public void Letters_keep_their_widths_when_memory_is_tidied_up()
    {
        var before = LayOut("paper theatre").Size;
        GC.Collect();
        for (var i = 0; i < 200; i++) new byte[200_000].AsSpan().Fill(0xff);
        Assert.Equal(before, LayOut("paper theatre").Size);
    }

    [Fact]
    public void A_space_at_the_end_of_a_line_takes_no_room()
    {
        var width = LayOut("paper").Size.X;
        Assert.Equal(2, LayOut("paper paper", width).LineCount);
        Assert.Equal(width, LayOut("paper paper", width).Size.X, 0.01f);
    }

    [Fact]
    public void Letters_shrink_to_fit_and_tell_their_size()
    {
        var style = new TextStyle { Size = 20, SmallestSize = 5 };
        var layout = LayOut("the ninth lantern", 60, 20, style);
        Assert.InRange(layout.FontSize, 5, 12);
        Assert.True(layout.Size.X <= 60 && layout.Size.Y <= 20);
        Assert.Equal(20, LayOut("a", 60, 40, style).FontSize);
    }

    [Fact]
    public void What_does_not_fit_ends_with_an_ellipsis()
    {
        var style = new TextStyle { Size = 10, Overflow = TextOverflow.Ellipsis };
        var layout = LayOut("a very long story about scissors and the moon", 50, 30, style);
        Assert.Equal(2, layout.LineCount);
        Assert.True(layout.Size.X <= 50.5f);
    }

    [Theory]
    [InlineData("<b>a</b> <color=#ff0000>b</color><i><u>c</u></i>", "a bc")]
    [InlineData("1 < 2 <nix> </b> <color=red>x", "1 < 2 <nix> </b> <color=red>x")]
    [InlineData("<link=\"terms\">here</link><br>next<", "here\nnext<")]
    [InlineData("<b>never closed", "never closed")]
    public void Markup_is_taken_out_and_what_is_none_stays(string written, string seen) => Assert.Equal(seen, RichText.Strip(written));

    [Fact]
    public void A_link_is_found_under_its_letters()
    {
        var layout = LayOut("see <link=terms>here</link> now");
        var before = LayOut("see ").Size.X;
        var box = LayOut("see here").Size;
        Assert.Equal("terms", layout.LinkAt(new((before + box.X) / 2 + 3, box.Y / 2)));
        Assert.Null(layout.LinkAt(new(2, box.Y / 2)));
        Assert.Null(LayOut("see <link=terms>here</link>", style: new TextStyle { Size = 10, Rich = false }).LinkAt(new(box.X - 2, box.Y / 2)));
    }

    [Fact]
    public void Cursors_stand_between_letters_and_are_found_again()
    {
        var layout = LayOut("ab\ncd");
        Assert.Equal(0, layout.CaretAt(0).Top.X);
        Assert.True(layout.CaretAt(1).Top.X > 0 && layout.CaretAt(3).Top.Y > layout.CaretAt(2).Top.Y);
        for (var i = 0; i <= 5; i++)
        {
            var (top, height) = layout.CaretAt(i);
            Assert.Equal(i, layout.IndexAt(top + new Vector2(0.1f, height / 2)));
        }
    }

    [Theory]
    [InlineData("a")]
    [InlineData("\u202e\u0000\u0007")]
    [InlineData("<size=99999>")]
    public void Hostile_text_stays_within_reason(string piece)
    {
        var text = string.Concat(Enumerable.Repeat(piece, 300)) + "a" + new string('\u0301', 5000) + "\ud800";
        var layout = LayOut(text, 100, 20, new TextStyle { Size = 10, Rich = true, Overflow = TextOverflow.Ellipsis });
        Assert.True(layout.Size.Y < 1000);
    }

    [Fact]
    public void An_equal_text_changes_nothing()
    {
        var label = new SceneObject("label", layout: true).Add(new Label { Text = "moon" });
        label.Rect.SizeDelta = new(100, 20);
        var layout = label.Layout;
        label.Text = new string("moon".ToCharArray());
        Assert.Same(layout, label.Layout);
        label.Text = "sun";
        Assert.NotSame(layout, label.Layout);
    }

    private sealed class German : TextHooks
    {
        public string Moon = "Mond";
        public override string? Localize(Label label) => label.Key == "MOON" ? Moon : null;
        public override string Rewrite(string text) => text.Replace('|', '\'');
    }

    [Fact]
    public void The_game_has_its_say_about_every_text()
    {
        var hooks = new German();
        _world.Provide<TextHooks>(hooks);
        var label = new SceneObject("label").Add(new Label { Text = "it|s" });
        Assert.Equal("it's", label.Text);
        label.Key = "MOON";
        Assert.Equal("Mond", label.Text);
        hooks.Moon = "Luna";
        Assert.Equal("Luna", label.Text);
    }

    private InputField Field(int limit = 0)
    {
        var page = new SceneObject("page", _world.AddScene("s").Root, layout: true);
        page.Add<Canvas>();
        var box = new SceneObject("field", page);
        box.Rect.SizeDelta = new(200, 30);
        var label = new SceneObject("label", box).Add(new Label());
        label.Rect.Fill();
        var field = box.Add(new InputField { Label = label, Limit = limit });
        _world.Run();
        field.Edit();
        return field;
    }

    [Fact]
    public void Keys_edit_whole_letters()
    {
        const string family = "👨‍👩‍👧";
        var field = Field(limit: 5);
        _world.Type("a" + family + "b");
        Assert.Equal(3, field.LetterCount);
        _world.Type(Key.Left);
        _world.Type(Key.Backspace);
        Assert.Equal("ab", field.Text);
        _world.Type(Key.A, control: true);
        _world.Type(Key.C, control: true);
        _world.Type(Key.End);
        _world.Type(Key.V, control: true);
        Assert.Equal("abab", field.Text);
    }

    [Fact]
    public void A_text_that_is_too_long_changes_nothing_not_even_the_selection()
    {
        var field = Field(limit: 3);
        var changes = 0;
        field.OnChanged.Add(() => changes++);
        _world.Type("abc");
        _world.Type(Key.Left, shift: true);
        _world.Type("xy");
        Assert.Equal(("abc", "c", 1), (field.Text, field.Selected, changes));
        _world.Type("x");
        Assert.Equal("abx", field.Text);
    }

    [Theory]
    [InlineData(Key.Enter, EditEnd.Enter)]
    [InlineData(Key.Escape, EditEnd.Escape)]
    [InlineData(Key.Other, EditEnd.FocusLost)]
    public void A_field_says_why_editing_ended(Key key, EditEnd expected)
    {
        var field = Field();
        EditEnd? why = null;
        field.OnEnded.Add(end => why = end);
        if (key == Key.Other) _world.Tap(new Vector2(3, 3));
        else _world.Type(key);
        Assert.Equal(expected, why);
        Assert.False(field.IsEditing);
    }
}
