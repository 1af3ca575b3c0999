namespace QV.Tests.UI;

public class TextInputFilterTests : TestWorld
{
    [Theory]
    [InlineData("‘quoted’ a|b", "'quoted' a'b", "'quoted' a'b")]
    [InlineData("one <b>two</b> three", "one  three", "one  three")]
    [InlineData("hi 😀👍°c", "hi ", "hi 😀👍🏼")]
    [InlineData("한국 Grüße", "한국 Grüße", "한국 Grüße")]
    [InlineData("𠀀x\0y", "x", "x")]
    [InlineData("one\ntwo", "one two", "one two")]
    public void Player_texts_are_filtered(string typed, string name, string chat) =>
        Assert.Equal((name, chat), (TextInputFilter.ValidateInput(typed), TextInputFilter.ValidateInputAllowEmoji(typed)));
}
