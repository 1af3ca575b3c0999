using System.Numerics;
using SkiaSharp;
using Vantorial.Engine.Tests.Drawing;

namespace Vantorial.Engine.Tests.Text;

public sealed class RichTextTests : TextLayoutFixture
{
    private sealed class Gems : TextSprites
    {
        public Picture Gem { get; } = TestCanvas.Plain(8, 8, SKColors.Red);
        public override Picture? FindSprite(string name) => name == "gem" ? Gem : null;
        public override (Picture? Picture, int Length) FindEmoji(string text, int at) =>
            text[at] == '♥' ? (Gem, text.AsSpan(at).StartsWith("♥\ufe0f") ? 2 : 1) : default;
    }

    [Theory]
    [InlineData("<b>a</b> <color=#ff0000>b</color><i><u>c</u></i>", "a bc")]
    [InlineData("<color=red>SOLD OUT</color>", "SOLD OUT")]
    [InlineData("<COLOR=RED>SOLD OUT</COLOR>", "SOLD OUT")]
    [InlineData("Final Wave\n<size=+19>BOSS BATTLE</size>", "Final Wave\nBOSS BATTLE")]
    [InlineData("<link=\"terms\">here</link><br>next<", "here\nnext<")]
    [InlineData("<b><i>crossed</b> ends</i>", "crossed ends")]
    [InlineData("<b>never closed", "never closed")]
    [InlineData("1 < 2 <nix> </b> <color=nix>x <b", "1 < 2 <nix> </b> <color=nix>x <b")]
    [InlineData("<size=nan>a<size=-40>b<size=>c", "<size=nan>a<size=-40>b<size=>c")]
    [InlineData("<sprite=nix><sprite name=\"gem\"><sprite=gem>", "<sprite=nix>\ufffc\ufffc")]
    public void Only_valid_markup_is_removed_from_the_text(string markup, string text) =>
        Assert.Equal(text, Set(markup, sprites: new Gems()).Text);

    [Fact]
    public void Escaped_player_input_is_not_interpreted_as_markup()
    {
        const string name = "<size=400%><link=x>Mo</link>";
        Assert.Equal(name, Set(name, style: new TextStyle { Rich = false }).Text);
        var greeting = Set($"<b>{RichText.Escape(name)}</b> was here");
        Assert.Equal(name + " was here", greeting.Text.Replace("\u200b", ""));
        Assert.Null(greeting.LinkAt(MiddleOf(greeting, 22)));
        var plain = Set(name, style: new TextStyle { Size = 10, Weight = 800, Rich = false });
        Assert.Equal(plain.Size.X, Set($"<b>{RichText.Escape(name)}</b>").Size.X, 0.01f);
    }

    [Theory]
    [InlineData("<size=20>A</size>", 2)]
    [InlineData("<size=+10>A</size>", 2)]
    [InlineData("<size=200%>A</size>", 2)]
    [InlineData("<size=200%><size=50%>A</size></size>", 1)]
    [InlineData("<size=99999>A</size>", 4)]
    public void Size_tags_are_limited(string written, float times) =>
        Assert.Equal(Set("A").Size * times, Set(written).Size, (a, b) => Vector2.Distance(a, b) < 0.05f);

    [Fact]
    public void A_link_is_only_found_at_its_letters()
    {
        var layout = Set("see <link=terms>here</link> now");
        Assert.Equal("terms", layout.LinkAt(MiddleOf(layout, 4)));
        Assert.Equal("terms", layout.LinkAt(MiddleOf(layout, 7)));
        Assert.Null(layout.LinkAt(MiddleOf(layout, 2)));
        Assert.Null(layout.LinkAt(MiddleOf(layout, 9)));
        Assert.Null(layout.LinkAt(MiddleOf(layout, 4) + new Vector2(0, 20)));
    }

    [Fact]
    public void An_emoji_is_one_letter_in_any_encoding()
    {
        var one = Set("a♥b", sprites: new Gems());
        var two = Set("a♥\ufe0fb", sprites: new Gems());
        Assert.Equal((1, 1), (one.Paint.Pictures.Count, two.Paint.Pictures.Count));
        Assert.Equal(one.Size, two.Size);
        Assert.Equal(one.CaretAt(2).Top, two.CaretAt(3).Top);
    }
}
