using Vantorial.Tests;

namespace Vantorial.Schema.Tests;

public sealed class TutorialTests
{
    [Fact]
    public void Story_pages_stay_ordered_and_unique_after_repeated_setups()
    {
        var game = new SmallGame();
        foreach (var page in "bac") game.Data.TutorialAnimatics[$"{page}"] = new($"{page}", "gemcrush", "", "", SmallGame.Text, SmallGame.Text, SmallGame.Text);
        game.Data.Setup();
        game.Data.Setup();
        Assert.Equal("abc", string.Concat(game.Data.TutorialAnimaticGroups["gemcrush"].Select(page => page.AnimaticId)));
    }
}
