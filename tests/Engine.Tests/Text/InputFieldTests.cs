using System.Numerics;

namespace Vantorial.Engine.Tests.Text;

public sealed class InputFieldTests : IDisposable
{
    private readonly World _world = new(new ManualTime());

    public void Dispose() => _world.Dispose();

    private InputField Put(int limit = 0, bool multiline = false, string text = "")
    {
        var page = new SceneObject("page", _world.AddScene("s").Root, layout: true);
        page.Add<Canvas>();
        var box = new SceneObject("field", page);
        box.Rect.SizeDelta = new(100, 60);
        var label = new SceneObject("label", box).Add(new Label { Align = LayoutAlign.UpperLeft });
        label.Rect.Fill();
        var hint = new SceneObject("hint", box).Add(new Label { Text = "your name" });
        var field = box.Add(new InputField { Label = label, Placeholder = hint, Limit = limit, Multiline = multiline, Text = text });
        _world.Run();
        field.Edit();
        return field;
    }

    [Fact]
    public void Keys_edit_whole_grapheme_clusters()
    {
        const string family = "👨‍👩‍👧";
        var field = Put(limit: 5);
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
        _world.Type(Key.Home);
        _world.Type(Key.Delete);
        Assert.Equal("bab", field.Text);
    }

    [Fact]
    public void Pasted_text_is_cut_to_the_whole_letters_that_fit()
    {
        const string family = "👨‍👩‍👧";
        var field = Put(limit: 5, text: "abcd");
        _world.Type(Key.Left);
        _world.Type(Key.Left, shift: true);
        _world.Service<Clipboard>().Text = $"x{family}{family}";
        _world.Type(Key.V, control: true);
        Assert.Equal(($"abx{family}d", 3 + family.Length), (field.Text, field.Cursor));
        _world.Type("y");
        Assert.Equal($"abx{family}d", field.Text);
    }

    [Theory]
    [InlineData(false, "one two three")]
    [InlineData(true, "one\ntwo three\n")]
    public void Pasted_lines_keep_their_words_apart(bool multiline, string expected)
    {
        var field = Put(multiline: multiline);
        _world.Service<Clipboard>().Text = "one\r\ntwo\tthree\r\n";
        _world.Type(Key.V, control: true);
        Assert.Equal(expected, field.Text);
    }

    [Theory]
    [InlineData("abc👍👍👍", "abc👍", 0)]
    [InlineData("abcd👍👍", "abcd", 1)]
    public void A_limit_in_units_counts_emojis_by_their_size(string pasted, string expected, int room)
    {
        var field = Put(limit: 5);
        field.LimitsUnits = true;
        _world.Type(pasted);
        Assert.Equal((expected, room), (field.Text, field.Room));
    }

    [Fact]
    public void A_validator_gets_the_whole_text_and_the_cursor_keeps_its_place()
    {
        var field = Put(text: "12");
        field.Validator = text => text.Contains('!') ? null : string.Concat(text.Where(char.IsDigit));
        _world.Type(Key.Left);
        _world.Type("a5b");
        Assert.Equal(("152", 2), (field.Text, field.Cursor));
        _world.Type("!");
        Assert.Equal("152", field.Text);
    }

    [Fact]
    public void Setting_the_text_raises_OnChanged_and_keeps_the_cursor_valid()
    {
        var field = Put(text: "abc");
        var reported = "";
        field.OnChanged.Add((string text) => reported = text);
        field.Text = "👍👍👍";
        Assert.Equal(("👍👍👍", 2), (reported, field.Cursor));
        reported = "";
        field.Text = "👍👍👍";
        Assert.Equal("", reported);
    }

    [Fact]
    public void Composed_text_is_shown_but_not_entered()
    {
        var field = Put(text: "ac");
        _world.Type(Key.Left);
        _world.Pointer.Push(new InputEvent.TextComposed("かn", 2));
        _world.Run();
        Assert.Equal(("ac", "aかnc"), (field.Text, field.Label.Text));
        _world.Type(Key.Backspace);
        Assert.Equal("ac", field.Text);
        _world.Type("蚊");
        Assert.Equal(("a蚊c", "a蚊c"), (field.Text, field.Label.Text));
    }

    [Fact]
    public void The_arrow_keys_move_between_lines()
    {
        var field = Put(multiline: true);
        _world.Type("long line");
        _world.Type(Key.Enter);
        _world.Type("two");
        _world.Type(Key.Home);
        Assert.Equal(10, field.Cursor);
        _world.Type(Key.Up);
        Assert.Equal(0, field.Cursor);
        _world.Type(Key.End);
        Assert.Equal(9, field.Cursor);
        _world.Type(Key.Down);
        Assert.Equal(13, field.Cursor);
        Assert.True(field.IsEditing);
    }

    [Fact]
    public void A_long_text_scrolls_with_the_cursor()
    {
        using var canvas = new SkiaSharp.SKCanvas(new SkiaSharp.SKBitmap(320, 692));
        var field = Put();
        _world.Type(string.Concat(Enumerable.Repeat("papier ", 20)));
        _world.Renderer.Draw(canvas);
        var (end, _) = field.Label.Layout.CaretAt(field.Cursor);
        Assert.Equal(1, field.Label.LineCount);
        Assert.InRange(end.X - field.Label.Scroll.X, 90, 100);
        _world.Type(Key.Home);
        _world.Renderer.Draw(canvas);
        Assert.Equal(Vector2.Zero, field.Label.Scroll);
    }

    [Fact]
    public void The_placeholder_is_visible_while_the_text_is_empty()
    {
        var field = Put();
        Assert.True(field.Placeholder!.Object.Active);
        _world.Type("a");
        Assert.False(field.Placeholder.Object.Active);
        _world.Type(Key.Backspace);
        Assert.True(field.Placeholder.Object.Active);
    }

    [Theory]
    [InlineData(Key.Enter, EditEnd.Enter)]
    [InlineData(Key.Escape, EditEnd.Escape)]
    [InlineData(Key.Other, EditEnd.FocusLost)]
    public void OnEnded_contains_the_reason(Key key, EditEnd expected)
    {
        var field = Put();
        EditEnd? why = null;
        field.OnEnded.Add(end => why = end);
        if (key == Key.Other) _world.Tap(new Vector2(3, 3));
        else _world.Type(key);
        Assert.Equal(expected, why);
        Assert.False(field.IsEditing);
    }
}
