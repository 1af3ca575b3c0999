using System.Runtime.InteropServices;

namespace Vantorial.Engine.Tests.Text;

public sealed class SystemFontTests : TextLayoutFixture
{
    [Fact]
    public void Characters_that_the_games_fonts_lack_are_shown_with_one_of_the_system()
    {
        Assert.SkipUnless(File.Exists("/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf") && NativeLibrary.TryLoad("libfontconfig.so.1", out _),
            "this machine lacks the font or fontconfig");
        var fonts = World.Service<Fonts>();
        Assert.False(fonts.Has('★'));
        Assert.True(fonts.CanShow("★"));
        Assert.False(fonts.CanShow("★\u0378"));
        // Both are in the font of the star.
        Assert.True(fonts.CanShow("A\u200d★"));
    }
}
