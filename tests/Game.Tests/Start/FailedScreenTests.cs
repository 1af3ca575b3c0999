namespace QV.Tests;

public sealed class FailedScreenTests : StartTest
{
    /// <summary>A screen that fails.</summary>
    /// <param name="atOnce">Whether it fails immediately. Otherwise it fails while loading, during the transition.</param>
    private sealed class Broken(bool atOnce) : SceneModel
    {
        public override Scene Scene => Scene.HeroDetails;
        public override BackgroundLayout BackgroundLayout => atOnce ? throw new InvalidDataException("odd content") : default;
        public override void LogAnalyticsScreenView(string? screenNameSuffix = null) => throw new InvalidDataException("odd content");
        public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar;
        public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.None;
    }

    private sealed class Counting : Quitting
    {
        public int Count { get; private set; }
        public override void Quit(bool failed) => Count++;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void After_a_screen_fails_the_game_can_be_restarted(bool atOnce)
    {
        using var game = StartGame(token: "unlucky");
        AnswerFirstQuestions(game);
        var quitting = new Counting();
        game.World.Provide<Quitting>(quitting);
        using (game.World.Enter()) SceneManager.Instance.PushScene(new Broken(atOnce));
        game.Until(() => game.Driver.Shows("RETRY"), "the popup");
        // The popup is the only way to continue, so links must not close it.
        Follow(game, "vantorial://scene/HeroBook");
        game.Pass(1);
        game.Driver.Press("RETRY");
        game.Pass(1.5);
        game.Until(() => SceneManager.Instance is { CurrentScene: Scene.HeroBook, ProcessingPendingSceneRecords: false }, "the place that the link names");
        Assert.Equal(0, quitting.Count);
    }
}
