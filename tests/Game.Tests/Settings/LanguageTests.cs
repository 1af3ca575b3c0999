using Vantorial.Engine;

namespace QV.Tests;

public sealed class LanguageTests : ScreenTest
{
    private static readonly string[] InEnglish = ["Use device language (Français)", "English", "Français", "Deutsch"];

    private sealed class FrenchDevice : Device
    {
        public override string Language => "French";
    }

    private sealed class FarServer : Network
    {
        public override double DelayOf(WebRequest request) => 3;
    }

    private static WaitSpinner Spinner => ChromeManager.Instance.Chrome.WaitSpinner;

    private List<DarkenButton> Buttons => SceneManager.Instance.SceneController!.SceneObject.GetAllBelow<DarkenButton>();

    public LanguageTests()
    {
        World.Provide<Device>(new FrenchDevice());
        Open(new ChangeLanguageModel());
    }

    [Fact]
    public void All_texts_follow_another_language_while_the_screen_stays()
    {
        Assert.Equal(InEnglish, Names());
        Assert.Contains("Your language: English", Texts());
        Assert.Equal([false, true, false, false], Buttons.Select(button => button.Disabled));

        Choose("Deutsch");
        Assert.Equal(["Sprache des Geräts (Français)", "English", "Français", "Deutsch"], Names());
        Assert.Contains("Deine Sprache: Deutsch", Texts());
        Assert.Equal([false, false, false, true], Buttons.Select(button => button.Disabled));
        Assert.Contains("SPRACHE", ChromeTexts());
        Assert.Contains("Gilde", ChromeTexts());

        Choose("English");
        Assert.Equal(InEnglish, Names());
        Assert.Contains("Guild", ChromeTexts());
    }

    [Fact]
    public void Texts_that_are_hidden_during_the_change_appear_in_the_new_language()
    {
        // This screen has no tabs.
        var tab = ChromeManager.Instance.Chrome.Object.GetAllBelow<Label>(inactiveToo: true).First(static label => label.Text == "Guild");
        // The size of what is drawn. Reading the text would translate it.
        var size = tab.GetPreferredSize();
        Choose("Deutsch");
        Assert.NotEqual(size, tab.GetPreferredSize());
    }

    [Fact]
    public void Resetting_the_language_returns_to_that_of_the_device()
    {
        Assert.Equal("English", LocalizationManager.ActiveLanguage);
        Choose("Use device language (Français)");
        Assert.Equal(("French", ""), (LocalizationManager.ActiveLanguage, LocalizationManager.LanguageSetting));
        Assert.Equal([true, false, false, false], Buttons.Select(button => button.Disabled));
        Assert.Equal(["Langue de l'appareil (Français)", "English", "Français", "Deutsch"], Names());
    }

    [Fact]
    public void Leaving_the_screen_during_a_change_of_language_removes_the_spinner()
    {
        World.Provide<Network>(new FarServer());
        Buttons[2].SimulateClick(trackAnalytics: false);
        Driver.Pass(0.1);
        Assert.True(Spinner.IsSpinning);
        SceneManager.Instance.PushScene(new HeroBookSceneModel());
        Settle();
        // Wait for the response, and until the spinner has faded.
        Driver.Pass(3);
        Driver.Until(() => ThriftServer.Instance.CurrentRequest is null, "the end of the request");
        Driver.Pass(1);
        Assert.False(Spinner.IsSpinning);
    }

    [Fact]
    public void A_second_press_during_a_change_does_nothing()
    {
        var buttons = Buttons;
        buttons[3].SimulateClick(trackAnalytics: false);
        buttons[1].SimulateClick(trackAnalytics: false);
        Settled();
        Assert.Equal("German", LocalizationManager.LanguageSetting);
    }

    [Theory]
    [InlineData("French", "Français")]
    [InlineData("SimplifiedChinese", "SimplifiedChinese")]
    public void Languages_name_themselves(string name, string native) => Assert.Equal(native, LocalizationManager.NativeNameForLanguage(name));

    private void Choose(string name)
    {
        Press(name);
        Settled();
    }

    private void Settled() => Driver.Until(() => !BlockableEventSystem.Instance.IsBlocked(InputBlockerType.Scene), "the language");

    private List<string> Names() => [.. Buttons.Select(button => button.Object.NeedBelow<Label>().Text)];

    private static List<string> ChromeTexts() => [.. ChromeManager.Instance.Chrome.Object.GetAllBelow<Label>(inactiveToo: true).Select(label => label.Text)];
}
