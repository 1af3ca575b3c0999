using QV.Content;
using QV.Protocol;
using QV.Server;

namespace QV.Tests;

public sealed class SeasonPaymentTests : IDisposable
{
    /// <summary>The masquerade begins on Mondays at noon, and lasts six days.</summary>
    private static readonly DateTime Begins = new(2027, 1, 4, 12, 0, 0, DateTimeKind.Utc);

    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-players-").FullName;
    private DateTime _now = Begins.AddHours(1);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData(7)]
    [InlineData(21)]
    public void A_season_pays_its_last_place_once_even_if_the_server_is_killed_in_mid_claim(int days)
    {
        using var server = Start("");
        using var game = new TestGame(server, device: "mine");
        game.SignIn();
        using var entered = game.World.Enter();
        game.Change(player => player.ScoreBattle(400, _now));
        _now = Begins.AddDays(6).AddMinutes(5);
        game.Poll();
        var place = ProfileManager.Player.Leaderboards![Leaderboards.Masquerade];
        Assert.True(place.Finished);

        _now = Begins.AddDays(days);
        game.Poll();
        var letter = Assert.Single(ProfileManager.Player.InboxMessages!, static message =>
            message.Title.StartsWith("Masquerade League", StringComparison.Ordinal));
        Assert.Equal($"Masquerade League: place\u00a0{place.YourPlacement + 1}", letter.Title);
        var paid = game.AmountOf("gold") + letter.Rewards.Where(static reward => reward.Id == "gold").Sum(static reward => reward.Amount);
        LeaveFiles("before");
        var claim = new ClaimInboxMessageRequest(letter.Id);
        game.Send(claim);
        LeaveFiles("after");
        foreach (var left in new[] { "before", "after" })
        {
            using var next = Start(left);
            using var again = new TestGame(next, device: "mine");
            again.SignIn();
            for (var i = 0; i < 2; i++) again.Send(claim);
            Assert.Equal(paid, again.AmountOf("gold"));
        }
    }

    [Fact]
    public void A_sign_in_in_another_language_brings_the_prize_in_that_language()
    {
        using var server = Start("");
        using var game = new TestGame(server);
        game.SignIn();
        game.Change(player => player.ScoreBattle(400, _now));
        _now = Begins.AddDays(7);
        using var entered = game.World.Enter();
        LocalizationManager.ActiveLanguage = "German";
        game.SignIn();
        Assert.Contains(ProfileManager.Player.InboxMessages!, static message => message.Title.Contains(": Platz", StringComparison.Ordinal));
    }

    private GameServer Start(string folder)
    {
        var server = GameServer.Start(TestContent.Options with { Players = Path.Combine(_folder, folder, "players.db") });
        server.Clock.Source = () => _now;
        return server;
    }

    /// <summary>Copies the files while they are in use, as a killed process leaves them.</summary>
    private void LeaveFiles(string folder)
    {
        var left = Directory.CreateDirectory(Path.Combine(_folder, folder)).FullName;
        foreach (var file in Directory.EnumerateFiles(_folder, "players.db*")) File.Copy(file, Path.Combine(left, Path.GetFileName(file)));
    }
}
