namespace QV.Tests;

public sealed class WaitSpinnerTests : ChromeTest
{
    /// <summary>The transport and the navigation request the spinner without a text.</summary>
    [Theory]
    [InlineData("Dispatching Ally...", "")]
    [InlineData("", "Dispatching Ally...")]
    public void Requests_without_a_text_do_not_hide_the_text_of_others(string first, string second)
    {
        foreach (var text in new[] { first, second })
        {
            ChromeManager.Instance.RequestSpinner(0, text);
            Frames(10);
        }
        Assert.Equal("Dispatching Ally...", Chrome.WaitSpinner.InfoText.Text);
    }
}
