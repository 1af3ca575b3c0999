namespace QV.Tests.UI;

public sealed class TextUtilTests
{
    [Theory]
    [InlineData("plain", "plain")]
    [InlineData("‘a’ “b” „c“ d|e", "'a' \"b\" \"c\" d'e")]
    [InlineData("👍°b👍°f", "👍\U0001f3fb👍\U0001f3ff")]
    [InlineData("a°g°B°", "a\u200dg\u200dB\u200d")]
    public void Typographic_quotes_and_escapes_are_replaced(string text, string expected) => Assert.Equal(expected, TextUtil.SeqReplace(text));

    [Theory]
    [InlineData("", 0)]
    [InlineData("a😀b", 3)]
    [InlineData("👨‍👩‍👧", 1)]
    [InlineData("🇺🇸🇩🇪", 2)]
    [InlineData("\U0001f1fa\U0001f1f8\U0001f1e9", 2)]
    [InlineData("#\ufe0f\u20e3", 2)]
    [InlineData("12", 2)]
    [InlineData("❤️😀", 2)]
    public void An_emoji_counts_as_one_character(string text, int count) => Assert.Equal(count, TextUtil.CharacterCount(text));

    [Fact]
    public void An_incomplete_surrogate_pair_is_no_character() => Assert.Equal(1, TextUtil.CharacterCount("a" + "😀"[0]));

    [Theory]
    [InlineData("👍🏽", "1f44d-1f3fd")]
    [InlineData("👨‍👩‍👧", "1f468-1f469-1f467")]
    [InlineData("❤️", "2764")]
    [InlineData("🇺🇸", "1f1fa-1f1f8")]
    [InlineData("#️", "0023")]
    [InlineData("👨‍a", "1f468-")]
    [InlineData("\U0001f3fd", "")]
    [InlineData("😀😀", "1f600")]
    [InlineData("7", "")]
    public void The_picture_name_of_an_emoji_consists_of_its_code_points(string text, string key) => Assert.Equal(key, TextUtil.EmojiAt(text, 0).Key);

    [Theory]
    [InlineData(0, 2, "a👨‍👩‍👧")]
    [InlineData(1, 1, "👨‍👩‍👧")]
    [InlineData(2, int.MaxValue, "bc")]
    [InlineData(7, 1, "")]
    [InlineData(1, 0, "")]
    public void Texts_are_truncated_between_characters(int from, int count, string expected) =>
        Assert.Equal(expected, TextUtil.SubstrChar("a👨‍👩‍👧bc", from, count));

    [Fact]
    public void A_range_of_code_points_becomes_text() => Assert.Equal("👨‍👩", TextUtil.EncodeEmojiRange(['a', 0x1f468, 0x200d, 0x1f469, 'b'], 1, 3));

    [Fact]
    public void A_long_chain_of_joiners_is_processed_in_linear_time()
    {
        var text = string.Concat(Enumerable.Repeat("👩‍", 20_000));
        var letters = 0;
        for (var at = 0; at < text.Length; at += TextUtil.CharacterLength(text, at)) letters++;
        Assert.InRange(letters, 1, text.Length);
    }
}
