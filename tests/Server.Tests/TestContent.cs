using QV.Config;
using QV.Content;
using QV.Server;

namespace QV.Tests;

/// <summary>The game's real content, packed once for all tests.</summary>
internal static class TestContent
{
    private static readonly Lazy<string> Packed = new(() => Pack(Book.Write()));

    public static ServerOptions Options => new() { Content = Packed.Value, IsDeveloper = true };

    /// <param name="beginsInBattle">Whether new players start in the first battle. Otherwise they start at the main menu.</param>
    /// <returns>The folder of the release.</returns>
    public static string Pack(Book book, string? folder = null, bool beginsInBattle = false)
    {
        var states = book.Data.TutorialStates;
        if (states.TryGetValue(Config_TutorialConstants.main_1_battle1, out var first))
            (first.Starting, states[Config_TutorialConstants.main_2_battle2].Starting) = (beginsInBattle, !beginsInBattle);
        folder ??= Directory.CreateTempSubdirectory("vantorial-content-").FullName;
        new ReleaseWriter(folder).Write(book);
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        };
        return folder;
    }
}
