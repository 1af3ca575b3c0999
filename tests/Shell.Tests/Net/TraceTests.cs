using QV.Profile;
using QV.Protocol;
using QV.Protocol.Auth;
using Vantorial.Engine;
using Record = QV.Wire.Record;

namespace QV.Tests;

public sealed class TraceTests : TestWorld
{
    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-trace-").FullName;

    public TraceTests()
    {
        World.Provide(new StoredSettings(Path.Combine(_folder, "settings.json")));
        World.Provide<Device>(new Machine(_folder));
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private void Trace(string title, Record? record = null, Player? profile = null, Error? error = null, params (string, string)[] headers) =>
        ThriftServer.Instance.LogTraceString(title, headers.Select(header => KeyValuePair.Create(header.Item1, header.Item2)), record, profile, error);

    [Fact]
    public void Secrets_are_omitted_from_traces()
    {
        var auth = new AuthRequest("device-token", "VANTORIAL", "dat", new("a", "b", "c", 1));
        var profile = new Player { BasicInfo = new("gamer", "Juliet", Config.DateTimeUTC.Epoc, 1, 1, "account-token", "", false) };
        Trace("Request", auth, profile, null, ("Authorization", "Bearer session-token"), ("cookie", "jar"), ("X-VNT-RETRY", "1"));
        var line = Assert.Single(Lines);
        Assert.StartsWith("Info: Request\n   X-VNT-RETRY: 1\n\nPayload:\n", line);
        Assert.DoesNotContain("token\"", line.Replace("\"quorvikUserAuthToken\"", ""));
        Assert.DoesNotContain("jar", line);
    }

    [Fact]
    public void Long_texts_are_split_at_line_breaks()
    {
        var lines = string.Join('\n', Enumerable.Repeat(new string('x', 99), 400));
        Trace(lines);
        Assert.Equal(3, Lines.Count);
        Assert.All(Lines.Skip(1), piece => Assert.StartsWith("Info:    CONTINUED\n\nxxx", piece));
        Assert.All(Lines.SelectMany(piece => piece.Split('\n')).Where(line => line.StartsWith('x')), line => Assert.Equal(99, line.Length));
        Assert.Equal(400 * 99, Lines.Sum(piece => piece.Count(letter => letter == 'x')));
    }

    [Fact]
    public void A_text_without_line_breaks_is_logged_completely()
    {
        Trace(new string('y', 20_000));
        Assert.Equal([15_000, 5_000], Lines.Select(piece => piece.Count(letter => letter == 'y')));
    }

    [Fact]
    public void A_large_profile_is_written_to_a_file()
    {
        var profile = new Player
        {
            BasicInfo = new("gamer", "Juliet", Config.DateTimeUTC.Epoc, 1, 1, "", "", false),
            FeaturedHeroes = [new string('z', 80_000)]
        };
        Trace("Answer", profile: profile);
        var file = Lines.Single().Split("Profile data written to:")[1].Trim();
        Assert.Contains("zzz", File.ReadAllText(file));
        Assert.StartsWith("gamer-", Path.GetFileName(file));

        profile.BasicInfo.GamerId = "../../escape";
        Trace("Answer", profile: profile);
        Assert.Contains("Profile data size exceeds 73.24219kb. (suppressed)", Lines[^1]);
    }

    [Theory]
    [InlineData(ErrorReason.Timeout, "Error: ")]
    [InlineData(ErrorReason.LocalConfigNotCached, "Warning: ")]
    public void Errors_are_described_in_the_trace(ErrorReason reason, string level)
    {
        Trace("Answer", error: new(reason, "why"));
        Assert.Equal($"{level}Answer\n\nReason: {reason}\nDetails: why\n", Lines.Single());
    }

    private sealed class Machine(string folder) : Device
    {
        public override string DataFolder => folder;
    }
}
