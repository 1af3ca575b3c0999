using System.Diagnostics;
using System.Numerics;

namespace Vantorial.Engine.Tests.Text;

public sealed class TextLayoutTests : TextLayoutFixture
{
    [Fact]
    public void Lines_wrap_at_spaces_and_long_words_are_broken()
    {
        var one = Set("paper theatre");
        var two = Set("paper theatre", one.Size.X - 1);
        Assert.Equal((1, 2), (one.LineCount, two.LineCount));
        Assert.True(two.Size.X < one.Size.X && Math.Abs(two.Size.Y - 2 * one.Size.Y) < 0.01f);
        var narrow = Set("paperpapertheatre", 20);
        Assert.True(narrow.LineCount > 2 && narrow.Size.X <= 20);
        Assert.Equal(3, Set("a\n\nb").LineCount);
        Assert.Equal(2, Set("a\r\nb").LineCount);
    }

    [Theory]
    [InlineData("剪纸剧院剪纸", "剪纸剧", 3)]
    [InlineData("剪纸剧。院", "剪纸剧", 2)]
    [InlineData("hand-cut", "hand-", 5)]
    [InlineData("an in-game gift", "an in-", 3)]
    [InlineData("gain -5 now", "gain -", 5)]
    public void Line_breaks_follow_the_rules_of_the_script(string text, string room, int end)
    {
        var (line, start, _) = Set(text, Set(room).Size.X + 1).LineOf(end);
        Assert.Equal((1, end), (line, start));
    }

    [Fact]
    public void Trailing_spaces_have_no_width()
    {
        var width = Set("paper").Size.X;
        Assert.Equal(2, Set("paper paper", width).LineCount);
        Assert.Equal(width, Set("paper paper", width).Size.X, 0.01f);
    }

    [Fact]
    public void A_narrow_space_does_not_break_the_line_or_change_its_height()
    {
        var (none, narrow, wide) = (Set("vraiment?"), Set("vraiment\u202f?"), Set("vraiment\u00a0?"));
        Assert.True(none.Size.X < narrow.Size.X && narrow.Size.X < wide.Size.X);
        Assert.Equal(none.Size.Y, narrow.Size.Y);
        var (line, start, _) = Set("ah vraiment\u202f?", narrow.Size.X + 1).LineOf(5);
        Assert.Equal((1, 3), (line, start));
    }

    [Fact]
    public void Text_shrinks_to_fit_and_reports_its_font_size()
    {
        var style = new TextStyle { Size = 20, SmallestSize = 5 };
        var layout = Set("the ninth lantern", 60, 20, style);
        Assert.InRange(layout.FontSize, 5, 12);
        Assert.True(layout.Size.X <= 60.1f && layout.Size.Y <= 20.1f);
        // A single line only shrinks for its width.
        Assert.Equal(20, Set("a", 60, 20, style).FontSize);
        // The text is shrunk before a word is broken.
        var word = Set("extraordinary scissors", 60, 60, style);
        Assert.Equal(2, word.LineCount);
        Assert.Equal("extraordinary ".Length, word.LineOf(21).Start);
    }

    [Fact]
    public void Text_that_does_not_fit_ends_with_an_ellipsis()
    {
        var style = new TextStyle { Size = 10, Overflow = TextOverflow.Ellipsis };
        var layout = Set("a very long story about scissors and the moon", 50, 30, style);
        Assert.Equal(2, layout.LineCount);
        Assert.True(layout.Size.X <= 50.1f);
        Assert.True(Set("a very long story", 50, 30, style with { Wraps = false }).Size.X <= 50.1f);
        Assert.Equal(Set("short", 50, 30).Size, Set("short", 50, 30, style).Size);
    }

    [Fact]
    public void Cursor_positions_convert_to_indices_and_back()
    {
        var layout = Set("ab\ncd ef", Set("ab").Size.X + 3);
        Assert.Equal(3, layout.LineCount);
        Assert.Equal(0, layout.CaretAt(0).Top.X);
        Assert.True(layout.CaretAt(1).Top.X > 0 && layout.CaretAt(3).Top.Y > layout.CaretAt(2).Top.Y);
        for (var i = 0; i <= 8; i++)
        {
            var (top, height) = layout.CaretAt(i);
            Assert.Equal(i, layout.IndexAt(top + new Vector2(0.1f, height / 2)));
        }
        // A click after the end of a line stays in that line.
        Assert.Equal((2, 5, 8), (layout.IndexAt(new(90, 2)), layout.IndexAt(new(90, 16)), layout.IndexAt(new(90, 90))));
    }

    [Fact]
    public void The_cursor_after_a_final_line_break_is_on_the_next_line()
    {
        var layout = Set("one\n");
        Assert.True(layout.CaretAt(4).Top.Y > layout.CaretAt(3).Top.Y);
    }

    [Fact]
    public void Hebrew_is_laid_out_right_to_left_with_left_to_right_numbers()
    {
        // "The moon 12 rises": the last word is on the left, the digits keep their order.
        var layout = Set("ירח 12 עולה");
        var places = Enumerable.Range(0, 11).Select(index => MiddleOf(layout, index).X).ToArray();
        Assert.True(places[0] > places[1] && places[2] > places[4]);
        Assert.True(places[4] < places[5] && places[5] > places[7] && places[7] > places[10]);
        // Inside of left-to-right text, the number belongs to the Hebrew word before it.
        var mixed = Set("Level: ירח");
        Assert.True(mixed.CaretAt(0).Top.X < 0.1f && MiddleOf(mixed, 7).X > MiddleOf(mixed, 9).X);
        Assert.Equal(8, mixed.IndexAt(new(mixed.CaretAt(8).Top.X, 3)));
    }

    [Fact]
    public void Fonts_work_after_a_garbage_collection()
    {
        var size = Set("Who lit the lantern?").Size;
        GC.Collect();
        var rubbish = new List<byte[]>();
        for (var i = 0; i < 40; i++)
        {
            rubbish.Add(new byte[600_000]);
            Array.Fill(rubbish[i], (byte)7);
        }
        Assert.Equal(size, Set("Who lit the lantern?").Size);
        GC.KeepAlive(rubbish);
    }

    [Theory]
    [InlineData("a")]
    [InlineData("a ")]
    [InlineData("<")]
    [InlineData("<b>")]
    [InlineData("<size=99999>")]
    [InlineData("<color=#123456>x</color>")]
    [InlineData("\u202e\u0000\u0007\u2067א")]
    [InlineData("\ud800")]
    [InlineData("\u0301")]
    [InlineData("👨‍👩‍👧")]
    [InlineData("\n")]
    public void Malicious_text_takes_limited_time_and_space(string piece)
    {
        var text = string.Concat(Enumerable.Repeat(piece, 200_000 / piece.Length));
        var watch = Stopwatch.StartNew();
        var layout = Set(text, 100, 20, new TextStyle { Size = 10, SmallestSize = 5, Overflow = TextOverflow.Ellipsis });
        _ = layout.Paint;
        layout.IndexAt(new(50, 10));
        Assert.True(layout.Size.Y < 60 && layout.Size.X <= 160, $"{layout.Size}");
        // It usually takes milliseconds. A quadratic algorithm would take minutes.
        Assert.True(watch.Elapsed.TotalSeconds < 30, $"{watch.Elapsed}");
    }

    [Fact]
    public void Excessive_combining_marks_stay_within_their_line()
    {
        var tower = Set("a" + new string('\u0301', 5000) + "b");
        var bounds = tower.Paint.Runs[0].Blob.Bounds;
        Assert.Equal(Set("ab").Size, tower.Size);
        Assert.True(bounds.Height < 60, $"{bounds}");
    }
}
