using QV.Config;

namespace Vantorial.Schema.Tests;

public sealed class TutorialTests
{
    [Fact]
    public void The_pages_of_a_story_stand_in_order_once_however_often_the_configuration_is_set_up()
    {
        var game = new SmallGame();
        foreach (var page in "bac") game.Data.TutorialAnimatics[$"{page}"] = new($"{page}", "gemcrush", "", "", SmallGame.Text, SmallGame.Text, SmallGame.Text);
        game.Data.Setup();
        game.Data.Setup();
        Assert.Equal("abc", string.Concat(game.Data.TutorialAnimaticGroups["gemcrush"].Select(page => page.AnimaticId)));
    }
}
