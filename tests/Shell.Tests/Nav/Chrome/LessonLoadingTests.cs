namespace QV.Tests;

public sealed class LessonLoadingTests : ChromeTest
{
    [Fact]
    public void A_tutorial_appears_even_if_the_configuration_changes_while_it_loads()
    {
        const string lesson = "arrow";
        ConfigManager.Data.Assets[lesson] = new() { AssetId = lesson, AssetPath = "templates/samples/stopArrow" };
        ConfigManager.Data.TutorialStates[lesson] = new(lesson, Config.TutorialPriority.Main, starting: false, lesson);
        ProfileManager.Instance.ApplyUpdate(new() { TutorialStates = [lesson] });

        var setup = TutorialManager.Instance.StartRoutine(TutorialManager.Instance.SetupScene());
        ConfigManager.Instance.Use(ConfigManager.Data);
        Driver.Until(() => setup.Ended, "the lesson");
        Assert.Single(TutorialManager.Instance.Object.Find("Live Tutorials")!.Children);
    }
}
