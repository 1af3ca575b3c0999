/*
 * Checks that AppInfo replaces the tokens in braces by values of the current world, and falls back
 * to a second text where the first is malformed.
 */
using Vantorial.Engine;

namespace QV.Tests;

public sealed class AppInfoTests : TestWorld
{
    /// <summary>
    /// A format after the colon applies to the value: D3 pads -1 to three digits, without counting
    /// the sign.
    /// </summary>
    [Theory]
    [InlineData("{screensize}", "1080x2340")]
    [InlineData("{config:D3}", "-001")]
    [InlineData("{specname}: {gamerid}", "Production: n/a")]
    [InlineData("{idfapromptavailable}, {idfahasprompt}, {idfastatus}", "True, False, Restricted")]
    public void Tokens_are_replaced_by_values_and_keep_their_format(string format, string text)
    {
        (World.Screen.Width, World.Screen.Height) = (1080, 2340);
        using var entered = World.Enter();
        Assert.Equal(text, AppInfo.GetAppInfoString(format));
    }

    [Fact]
    public void An_invalid_translation_is_replaced_by_the_English_text()
    {
        using var entered = World.Enter();
        // The translated text lacks its closing brace.
        Assert.Equal("Server: Production", AppInfo.GetAppInfoString("Serveur : {specname", "Server: {specname}"));
    }

    [Fact]
    public void The_advertising_question_is_available_once()
    {
        using var entered = World.Enter();
        AppInfo.SetUsedIDFAPrompt();
        Assert.False(AppInfo.IDFAPromptAvailable);
    }
}
