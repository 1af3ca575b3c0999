using System.Globalization;
using QV.Config;
using static QV.CountdownTimerDisplay;

namespace QV.Tests.Core;

public sealed class WordedTextTests : TestWorld
{
    [Theory]
    [InlineData("Rang {0:N0}", "Rang 7")]
    [InlineData("Rang {1}", "Rank 7")]
    [InlineData("Rang {0:#0}", "Rank 7")]
    [InlineData("Rang {0", "Rank 7")]
    public void An_invalid_translation_is_replaced_by_the_English_text_and_logged_once(string translation, string shown)
    {
        Speak(("RANK", translation));
        var text = LocalizedString.Create("RANK", "Rank {0}");
        Assert.Equal([shown, shown], [text.Format(7), text.Format(7)]);
        Assert.Equal(shown.StartsWith("Rang") ? 0 : 1, Lines.Count(line => line.StartsWith($"Error: \"{translation}\" can't be filled")));
    }

    [Fact]
    public void If_all_formats_are_invalid_the_text_is_shown_unformatted() =>
        Assert.Equal("Rank {0", LocalizedString.Create("RANK", "Rank {0").Format(7));

    [Theory]
    [InlineData("{1:D2}h", "{0} left", "2T 05h left")]
    [InlineData("Std. {1}", "{0} left", "2T Std. 5 left")]
    [InlineData("{4}Std", "{0} left", "2T 05h left")]
    [InlineData("{1}h", "{0 left", "2T 5h")]
    public void A_countdown_works_with_an_invalid_format(string hours, string frame, string shown)
    {
        Speak(("COUNTDOWN_TIMER_DAYS_FORMAT", "{0}T"), ("COUNTDOWN_TIMER_HOURS_FORMAT", hours));
        Assert.Equal(shown, FormatTimeSpan(new TimeSpan(2, 5, 3, 9), DisplayType.Short, frame));
    }

    [Fact]
    public void Numbers_follow_the_chosen_language_and_not_the_system()
    {
        var system = CultureInfo.CurrentCulture;
        try
        {
            Speak(("PERCENT_SIGN", " %"));
            Assert.Equal("1.040 7,9 20 %", Util.Format("{0:N0} {1:0.0}", 1040, 7.9) + Util.Format(" {0:%}", 0.2));
            LocalizationManager.Instance.Data = new("English", []);
            Assert.Equal("1,040 7.9 20%", Util.Format("{0:N0} {1:0.0}", 1040, 7.9) + Util.Format(" {0:%}", 0.2));
        }
        finally { CultureInfo.CurrentCulture = system; }
    }

    private static void Speak(params (string Key, string Text)[] texts) => LocalizationManager.Instance.Data =
        new("German", new(texts.ToDictionary(text => text.Key, text => LocalizedString.Create(text.Key, text.Text))));
}
