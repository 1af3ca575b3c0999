/*
 * Adds the screens of the game's assembly to a world where their places are taken, which must
 * fail.
 */
namespace QV.Tests.App;

public sealed class FeaturesTests : TestWorld
{
    [Fact]
    public void Two_screens_with_the_same_place_fail_at_the_start()
    {
        var error = Assert.Throws<InvalidOperationException>(() => World.Service<Features>().Add(typeof(Features).Assembly, World));
        Assert.Contains("which another screen has declared already", error.Message, StringComparison.Ordinal);
    }
}
