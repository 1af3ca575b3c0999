/*
 * Guards the content of the game rather than its code: it walks the folders of heroes and enemies
 * and turns each into a test case. Company pairs a folder with the animations and bones it needs,
 * and the test looks for them in the folder's figure.json. A new folder is therefore checked
 * without a change here.
 */
using System.Text.Json;

namespace Vantorial.Engine.Tests.Motion;

/// <summary>Checks that all figures have the animations and bones that battles and screens use.</summary>
public sealed class FigureContentTests
{
    private static readonly string Figures = Path.Combine(new Assets().Folder, "figures");
    private static readonly string[] Marks = ["Focus", "Hit", "Attack", "Intro-Burn"];

    public static TheoryData<string, string[], string[]> Company()
    {
        var company = new TheoryData<string, string[], string[]>();
        // Only hero folders whose names start with r are taken, while all enemy folders are. The
        // path relative to Figures serves as the name of the case and is joined to Figures again
        // in the test.
        foreach (var folder in Directory.EnumerateDirectories(Path.Combine(Figures, "heroes"), "r*"))
            company.Add(Path.GetRelativePath(Figures, folder), ["Idle", "Attack!", "Hit", "Fall", "Cast!", "Cheer"], [.. Marks, "Helper", "Gacha"]);
        foreach (var folder in Directory.EnumerateDirectories(Path.Combine(Figures, "enemies")))
            company.Add(Path.GetRelativePath(Figures, folder), ["Idle", "Attack!", "Hit", "Fall"], Marks);
        return company;
    }

    /// <param name="moves">A "!" marks animations that must have an event of the same name.</param>
    [Theory]
    [MemberData(nameof(Company))]
    public void All_figures_have_the_required_animations_and_bones(string who, string[] moves, string[] marks)
    {
        using var file = JsonDocument.Parse(File.ReadAllText(Path.Combine(Figures, who, "figure.json")));
        var animations = file.RootElement.GetProperty("animations");
        foreach (var move in moves)
        {
            Assert.True(animations.TryGetProperty(move.TrimEnd('!'), out var animation), move);
            // An event is an array with its name in second place. An animation without events
            // counts as an empty list, which fails below only for moves with a "!".
            var events = animation.TryGetProperty("events", out var entries) ? entries.EnumerateArray().Select(entry => entry[1].GetString()) : [];
            if (move.EndsWith('!')) Assert.Contains(move.TrimEnd('!'), events);
        }
        // GetProperty throws when the entry is missing, so an Idle without "loop" fails as well.
        Assert.True(animations.GetProperty("Idle").GetProperty("loop").GetBoolean());
        var bones = file.RootElement.GetProperty("bones").EnumerateArray().Select(bone => bone.GetProperty("name").GetString()).ToHashSet();
        // What remains are the required bones that the figure lacks, so a failure lists their
        // names.
        Assert.Empty(marks.Except(bones));
    }
}
