using QV.Config;
using QV.Profile;
using Vantorial.Tests;
using Leaderboard = QV.Profile.Leaderboard;

namespace QV.Tests;

public sealed class ProfileUpdateTests : TestWorld
{
    private readonly List<string> _reports = [];
    private readonly SmallGame _game = new();

    private static Player Me => ProfileManager.Player;

    public ProfileUpdateTests()
    {
        Analytics.Instance.Add(new Recorder(_reports));
        Analytics.Instance.Setup();
        _game.AddHeroKind("seer");
        _game.Data.Setup();
        ConfigManager.Instance.Use(_game.Data);
    }

    private static int Update(Player delta) => ProfileManager.Instance.ApplyUpdate(delta);

    private static BasicInfo Account(string id) => new(id, id, DateTimeUTC.Epoc, 1, 1, "", "", false);

    private static OrderedMap<string, QV.Profile.Currency> Xp(long amount) => new() { ["xp"] = new("xp", 0, amount, 0) };

    [Fact]
    public void A_profile_is_written_to_a_file_without_the_token()
    {
        var account = Account("me");
        account.QuorvikUserAuthToken = "a secret";
        var text = File.ReadAllText(ProfileManager.WriteProfileJson(new() { BasicInfo = account }));
        Assert.StartsWith("\n\nData: {", text);
        Assert.Matches("\"quorvikUserAuthToken\": \"\"", text);
    }

    [Fact]
    public void An_update_only_replaces_the_members_that_it_contains()
    {
        Assert.Equal(2, Update(new() { BasicInfo = Account("me"), Heroes = new() { ["hero"] = new("hero", "seer", 0, 0, DateTimeUTC.Epoc, 0) } }));
        Assert.Equal(1, Update(new() { NewHeroes = ["hero"] }));
        Assert.Equal((1, 1), (Me.Heroes!.Count, Me.NewHeroesCount));
        Assert.Equal(0, Update(new() { SocialPollTags = new() { ["friends"] = "7" } }));
        Assert.Equal("7", Me.SocialPollTags!["friends"]);
        Update(new() { Heroes = [], NewHeroes = [] });
        Assert.Equal((0, 0), (Me.Heroes.Count, Me.NewHeroesCount));
    }

    [Fact]
    public void Another_account_starts_with_an_empty_profile()
    {
        Update(new()
        {
            BasicInfo = Account("romeo"), Friends = new() { ["juliet"] = new() }, TutorialStates = ["first"], Currencies = Xp(10),
            GuildChatMessages = [new() { Member = new() }]
        });
        Me.PendingOffersSeen.Add("offer");
        Update(new() { BasicInfo = Account("tybalt"), TutorialStates = ["second"], Currencies = Xp(500) });
        Assert.Null(Me.Friends);
        Assert.Empty(Me.PendingOffersSeen);
        Assert.Empty(Me.AllGuildChatMessages);
        Assert.Equal(0, Me.GetToastableXp());
        Assert.Empty(_reports);
    }

    [Fact]
    public void Changes_since_the_last_update_are_reported_once()
    {
        Leaderboard At(int place) => new() { YourPlacement = place };
        GuildInfo Guild(string id, int members) => new() { GuildId = id, MemberCount = members, Currencies = [] };
        Update(new() { TutorialStates = ["one", "two", "three"], Leaderboards = new() { ["cup"] = At(10) }, GuildInfo = Guild("moths", 20) });
        Assert.Empty(_reports);
        Update(new() { TutorialStates = ["two"], Leaderboards = new() { ["cup"] = At(7), ["new"] = At(1) }, GuildInfo = Guild("moths", 21) });
        Assert.Equal(["one", "three", "10 to 7", "20 to 21"], _reports);
        _reports.Clear();
        Update(new() { Leaderboards = new() { ["cup"] = At(9) }, GuildInfo = Guild("owls", 5) });
        Update(new());
        Assert.Empty(_reports);
    }

    [Fact]
    public void Leaving_a_guild_clears_it_in_the_profile()
    {
        Update(new() { GuildInfo = new() { GuildId = "moths", Currencies = [] }, GuildBasicInfo = new() { GuildId = "moths" } });
        Assert.True(Me.InGuild);
        Update(new() { GuildInfo = new() { GuildId = ProfileConstants.NoGuild }, GuildBasicInfo = new() { GuildId = ProfileConstants.NoGuild } });
        Assert.Equal((null, null), (Me.GuildInfo, Me.GuildBasicInfo));
    }

    [Fact]
    public void A_result_stays_pending_after_the_response_that_contained_it()
    {
        Update(new() { HasAutoDustToShow = true });
        Update(new());
        Assert.Equal((false, true), (Me.HasAutoDustToShow, Me.HasPendingAutoDustToShow));
    }

    private sealed class Recorder(List<string> reports) : AnalyticsModule
    {
        public override void TutorialStep(string state) => reports.Add(state);
        public override void ChangeLeaderboardUp(Leaderboard leaderboard, int from, int to) => reports.Add($"{from} to {to}");
        public override void GuildMemberCountChange(GuildInfo guild, int from, int to) => reports.Add($"{from} to {to}");
    }
}
