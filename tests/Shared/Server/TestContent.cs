using QV.Config;
using QV.Content;
using QV.Server;

namespace QV.Tests;

/// <summary>The game's real content, packed once for all tests.</summary>
internal static class TestContent
{
    private static readonly Lazy<string> Packed = new(() => Pack(Book.Write()));

    /// <summary>The time of a new server, until a game or a test drives its clock. A Thursday without a festival, so that tests are repeatable.</summary>
    public static readonly Func<DateTime> Noon = static () => new(2026, 12, 24, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>The clock stands still, and the draws are the same in each run.</summary>
    public static ServerOptions Options => new()
    {
        Content = Packed.Value, IsDeveloper = true, Clock = new() { Source = Noon }, Random = new(1), Log = Write,
    };

    /// <param name="beginsInBattle">Whether new players start in the first battle. Otherwise they start at the main menu.</param>
    /// <returns>The folder of the release.</returns>
    public static string Pack(Book book, string? folder = null, bool beginsInBattle = false)
    {
        var states = book.Data.TutorialStates;
        if (states.TryGetValue(Config_TutorialConstants.main_1_battle1, out var first))
            (first.Starting, states[Config_TutorialConstants.main_2_battle2].Starting) = (beginsInBattle, !beginsInBattle);
        // Its message would cover the list of bosses.
        if (!beginsInBattle && states.TryGetValue("raidBosses_1_hint", out var raids)) raids.Starting = false;
        folder ??= Directory.CreateTempSubdirectory("vantorial-content-").FullName;
        new ReleaseWriter(folder).Write(book);
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        };
        return folder;
    }

    /// <summary>Lets requests fail in which something fails that bots do. Otherwise only the log would tell it.</summary>
    private static void Write(string text)
    {
        Console.Error.WriteLine(text);
        if (text.Contains("in the agenda of", StringComparison.Ordinal)) throw new InvalidOperationException(text);
    }
}
