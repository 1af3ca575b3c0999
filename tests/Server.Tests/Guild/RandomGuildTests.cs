using QV.Config;
using QV.Profile;
using QV.Protocol.Guild;
using QV.Server;

namespace QV.Tests;

/// <summary>Sends random requests of many players, repeated and forged ones included. CAST_REQUESTS sets their number.</summary>
public sealed class RandomGuildTests : IDisposable
{
    private const int Requests = 5_000, Players = 20, StartingGold = 1_000_000, StartingGifts = 100_000;

    /// <summary>The requests that are sent more often than once in 32.</summary>
    private static readonly Dictionary<Kind, int> Weights = new()
    {
        [Kind.Found] = 3, [Kind.Join] = 5, [Kind.AcceptApplicant] = 5, [Kind.AcceptInvitation] = 2, [Kind.SendGifts] = 2, [Kind.Poll] = 3,
    };

    private static readonly Kind[] Kinds = [.. Enum.GetValues<Kind>().SelectMany(static kind => Enumerable.Repeat(kind, Weights.GetValueOrDefault(kind, 1)))];

    private readonly Random _random = new(31);
    private readonly GameServer _server = GameServer.Start(TestContent.Options with
    {
        Random = new Random(31),
        Log = static text => throw new InvalidOperationException(text)
    });
    private readonly List<string> _ids = [], _guilds = ["house_btns", "house_stars", "house_lamp", "noguild", ""];
    private readonly List<string> _bots;

    private int _founded, _refused;

    private enum Kind
    {
        Found, Edit, Join, Leave, AcceptApplicant, RejectApplicant, RejectAllApplicants, Invite, AcceptInvitation, DeclineInvitation, Kick, Promote, Chat,
        SendGifts, InviteFriend, AcceptFriend, RemoveFriend, Poll
    }

    public RandomGuildTests()
    {
        _server.Change(game =>
        {
            for (var i = 0; i < Players; i++)
            {
                var player = game.Create();
                player.Stats.Level = 2 + i % 8;
                player.Grant(new Reward("gold", LootItemType.Currency, StartingGold - player.AmountOf("gold")));
                player.Gifts["bouquet"] = StartingGifts;
                _ids.Add(player.Id);
            }
        });
        _bots = _server.Query(static game => game.Rules.Bots.Select(static bot => bot.BasicInfo!.GamerId).ToList());
    }

    public void Dispose() => _server.Dispose();

    private T Pick<T>(IReadOnlyList<T> items) => items[_random.Next(items.Count)];

    private string Anybody => _random.Next(10) switch { 0 => Pick(_bots), 1 => "nobody", _ => Pick(_ids) };

    private string AnyText => _random.Next(4) > 0 ? "Hello" : Pick(["", "  ", "<b>bold</b>", new string('x', 500), "{0}{1}", "Night Owls\n\nyes"]);

    /// <summary>The leader of a random guild, preferably of one with applications.</summary>
    private string AnyLeader() => _server.Query(game =>
    {
        var guilds = _guilds.Distinct().Select(game.FindShared<Server.Guild>).OfType<Server.Guild>()
            .OrderByDescending(guild => Math.Min(guild.Applications.Count, 1) * 2 + _random.Next(3)).ToList();
        return guilds.Select(static guild => guild.Members.MinBy(static member => member.Value.MemberType).Key).FirstOrDefault(id => !game.IsBot(id))
            ?? Pick(_ids);
    });

    private GuildMemberType AnyType => (GuildMemberType)_random.Next(-1, 6);

    /// <summary>Returns a request, ready to be sent by any player, and again.</summary>
    private Action<Server.Player> AnyRequest()
    {
        var (other, guild) = (Anybody, Pick(_guilds));
        var (text, type) = (AnyText, AnyType);
        switch (Pick(Kinds))
        {
            case Kind.Found:
                var create = new GuildCreateRequest($"Guild {_random.Next(30)}", $"G{_random.Next(30)}", text, (GuildJoinType)_random.Next(4),
                    Pick(["fly_loft", "moon"]), "owl");
                return player =>
                {
                    new CreateGuild().Handle(create, player);
                    _guilds.Add(player.Profile.GuildInfo!.GuildId);
                    _founded++;
                };
            case Kind.Edit:
                return player => new EditGuild()
                    .Handle(new() { Display = $"Guild {_random.Next(30)}", JoinType = (GuildJoinType)_random.Next(3) }, player);
            case Kind.Join: return player => new JoinGuild().Handle(new(Pick(_guilds)) { Message = text }, player);
            case Kind.Leave: return player => new LeaveGuild().Handle(new(), player);
            case Kind.AcceptApplicant:
                return player => new AcceptApplicant()
                    .Handle(new(player.Profile.InboxGuildApplications is [var first, ..] ? first.Applicant.GamerId : other) { Message = text }, player);
            case Kind.RejectApplicant: return player => new RejectApplicant().Handle(new(other) { Message = text }, player);
            case Kind.Invite: return player => new SendGuildInvitation().Handle(new() { GamerId = other, Message = text }, player);
            case Kind.AcceptInvitation:
                return player => new AcceptGuildInvitation()
                    .Handle(new(player.Profile.InboxGuildInvites is [var first, ..] ? first.Guild.GuildId : guild) { Message = text }, player);
            case Kind.DeclineInvitation: return player => new DeclineGuildInvitation().Handle(new(guild) { Message = text }, player);
            case Kind.Kick: return player => new KickMember().Handle(new(other) { PresetMessageId = "guild_kick_full", CustomMessageBody = text }, player);
            case Kind.Promote: return player => new EditMemberType().Handle(new(Pick(player.FindGuild()?.Members.Keys.ToList() ?? [other]), type), player);
            case Kind.Chat: return player => new PostGuildChat().Handle(new(text, $"{_random.Next(50)}"), player);
            case Kind.SendGifts: return player => new SendGifts().Handle(new("bouquet", new() { [other] = _random.Next(-1, 5), [player.Id] = 1 }), player);
            case Kind.InviteFriend: return player => new InviteFriend().Handle(new(other), player);
            case Kind.AcceptFriend:
                return player => new AcceptFriend()
                    .Handle(new(player.FriendRequests is [var first, ..] ? first.Inviter.GamerId : other), player);
            case Kind.RemoveFriend: return player => new RemoveFriend().Handle(new(other), player);
            case Kind.RejectAllApplicants: return player => new RejectAllApplicants().Handle(new(), player);
            default: return player => new PollSocialData().Handle(new(), player);
        }
    }

    private void Send(string id, Action<Server.Player> request)
    {
        var (founded, guilds) = (_founded, _guilds.Count);
        try { _server.Change(game => request(game.Find(id)!)); }
        catch (Refusal)
        {
            // The request is undone, and so is what the test has counted.
            (_founded, _refused) = (founded, _refused + 1);
            _guilds.RemoveRange(guilds, _guilds.Count - guilds);
        }
    }

    [Fact]
    public void Random_requests_leave_guilds_gifts_and_gold_in_order()
    {
        var count = int.Parse(Environment.GetEnvironmentVariable("CAST_REQUESTS") ?? $"{Requests}", System.Globalization.CultureInfo.InvariantCulture);
        for (var i = 0; i < count; i++)
        {
            var (sender, request) = (_random.Next(3) == 0 ? AnyLeader() : Pick(_ids), AnyRequest());
            Send(sender, request);
            if (_random.Next(10) == 0) Send(sender, request);
            if (_random.Next(5) == 0) _server.Clock.Shift += TimeSpan.FromMinutes(_random.Next(300));
        }
        Assert.InRange(_refused, count / 10, count * 9 / 10);
        Assert.True(_founded > 5);
        _server.Change(Check);
    }

    private void Check(GameState game)
    {
        var leader = game.Config.GuildSettings.GuildLeaderType;
        var guilds = _guilds.Distinct().Concat(game.Rules.Guilds.Select(static guild => guild.Info.GuildId)).Distinct().Select(game.FindShared<Server.Guild>)
            .OfType<Server.Guild>().ToList();
        Assert.All(guilds, guild =>
        {
            Assert.Single(guild.Members.Values, member => member.MemberType == leader);
            Assert.InRange(guild.Members.Count, 1, game.Config.GuildSettings.MaxMemberCount);
            Assert.Equal(guild.Members.Count, guild.Info.MemberCount);
            Assert.All(guild.Members.Keys, id => Assert.Equal(guild.Info.GuildId, game.FindCard(id)!.GuildBasicInfo!.GuildId));
            Assert.True(guild.IsOfBots(game) || guild.Members.Keys.Any(id => !game.IsBot(id)));
            Assert.Equal(guild, game.FindGuildByName(guild.Info.Display));
        });
        Assert.Equal(guilds.Sum(static guild => guild.Members.Count), guilds.SelectMany(static guild => guild.Members.Keys).Distinct().Count());
        Assert.Equal(guilds.Count, guilds.Select(static guild => guild.Info.DisplayTag.ToUpperInvariant()).Distinct().Count());

        var players = _ids.ConvertAll(id => game.Find(id)!);
        Assert.Equal((long)StartingGold * Players - 1000L * _founded, players.Sum(static player => player.AmountOf("gold")));
        Assert.All(players, static player => Assert.Equal(StartingGifts, player.Gifts["bouquet"] + player.Stats.GiftsSent));
        Assert.All(players, player =>
            Assert.All(player.Friends.Keys.Where(id => !game.IsBot(id)), id => Assert.Contains(player.Id, game.Find(id)!.Friends.Keys)));
    }
}
