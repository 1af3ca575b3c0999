namespace QV.Tests;

/// <summary>A failing test has to say why, and soon.</summary>
public sealed class DriverTests : ScreenTest
{
    [Fact]
    public void A_misspelt_button_fails_and_lists_the_texts_on_the_screen()
    {
        Open(NavigationUtil.Need("Settings"));
        Assert.Contains("LANGUAGE", Assert.Throws<TimeoutException>(() => Press("Langauge")).Message);
    }
}
