namespace QV.Tests;

public sealed class DeepLinkTests : StartTest
{
    [Fact]
    public void A_link_opens_an_allowed_place_and_nothing_else()
    {
        using var game = StartGame(token: "linked");
        Follow(game, "vantorial://scene/HeroBook");
        game.Driver.Press("New");
        game.Driver.Press("TAKE MY SEAT");
        game.Until(() => SceneManager.Instance.CurrentScene == Scene.HeroBook && !SceneManager.Instance.ProcessingPendingSceneRecords,
            "the place that was asked for before the start");

        // An invalid rule is ignored, and the others still apply.
        ConfigManager.Data.DeepLinkWhitelist!.Insert(0, new("(MainMenu"));
        // A rule that takes too long doesn't fit.
        ConfigManager.Data.DeepLinkWhitelist.Insert(0, new("^(a+)+$"));
        foreach (var link in new[]
        {
            "vantorial://scene/Settings", "vantorial://scene/MainMenu/../Settings", "vantorial://scene/Settings/://scene/MainMenu",
            "vantorial://scene/MainMenu%0ASettings", "vantorial://velka_auth?code", "vantorial://scene/", "MainMenu", "%", new string('a', 40) + "!",
        })
        {
            Follow(game, link);
            game.Pass(0.5);
            Assert.Equal((Scene.HeroBook, false), (SceneManager.Instance.CurrentScene, SceneManager.Instance.ProcessingPendingSceneRecords));
        }
        // Rules may look ahead.
        ConfigManager.Data.DeepLinkWhitelist.Insert(0, new("^vantorial://scene/(?!Guild)[A-Z][a-z]+$"));
        Follow(game, "vantorial://scene/Settings");
        game.Until(() => SceneManager.Instance is { CurrentScene: Scene.Settings, ProcessingPendingSceneRecords: false }, "the settings");
        Follow(game, "vantorial://scene/HeroBook");
        game.Until(() => SceneManager.Instance is { CurrentScene: Scene.HeroBook, ProcessingPendingSceneRecords: false }, "the heroes");
        // The player's rank is too low for this place.
        Follow(game, "vantorial://scene/DownloadableScene/upper_circle");
        game.Driver.Press("OK");
        Assert.Equal(Scene.HeroBook, SceneManager.Instance.CurrentScene);
        Follow(game, "vantorial://linkthequorvik");
        game.Driver.Press("LATER");
        game.Until(() => !ModalManager.Instance.ModalIsActive, "the answered question to go");
        Follow(game, "vantorial://scene/MainMenu");
        game.Until(() => SceneManager.Instance is { CurrentScene: Scene.MainMenu, ProcessingPendingSceneRecords: false }, "the main menu");
        // Popup messages don't interrupt this.
        Assert.False(ModalManager.Instance.ModalIsActive);

        // Nor does a link interrupt the opening of a pack.
        using (game.World.Enter())
            SceneManager.Instance.PushScene(new GachaResultsModernSceneModel(ConfigManager.Data.GachaOffers.Values.First(), new(), null, ""));
        game.Driver.Settle();
        Follow(game, "vantorial://scene/HeroBook");
        game.Pass(0.5);
        game.Driver.Settle();
        Assert.Equal(Scene.GachaResultsModern, SceneManager.Instance.CurrentScene);
    }
}
