using System.Globalization;
using QV.Config;
using QV.Profile;
using QV.Server;

namespace QV.Tests;

/// <summary>Sends random requests of many players about their inboxes. INBOX_REQUESTS sets the number, for longer runs.</summary>
public sealed class InboxRequestTests
{
    private const int Players = 20, Requests = 2000, Pay = 7;

    /// <summary>Forged, early and repeated requests are among them. None may be refused, since that would restart the game.</summary>
    [Fact]
    public void Random_requests_pay_each_message_gift_and_crate_once()
    {
        using var server = GameServer.Start(TestContent.Options);
        var random = new Random(5);
        var ids = new List<string>();
        server.Change(state =>
        {
            state.Rules.CampaignSteps["first_week"] = [.. Enumerable.Range(0, 7).Select(static _ => new CampaignStep([Gold], highlight: false))];
            state.Rules.LootTables["old_crate"] = new([new(1, Gold)]);
            state.Rules.Crates["old_crate"] = 1;
            for (var i = 0; i < Players; i++) ids.Add(state.Create().Id);
        });
        var expected = server.Query(state => ids.ToDictionary(id => id, id => state.Find(id)!.AmountOf("gold")));
        var count = int.Parse(Environment.GetEnvironmentVariable("INBOX_REQUESTS") ?? $"{Requests}", CultureInfo.InvariantCulture);
        for (var i = 0; i < count / Players; i++)
        {
            server.Clock.Shift += TimeSpan.FromHours(random.Next(3));
            server.Change(state =>
            {
                foreach (var id in ids) expected[id] += Pay * Ask(state.Find(id)!, random);
            });
        }
        Assert.Equal(expected, server.Query(state => ids.ToDictionary(id => id, id => state.Find(id)!.AmountOf("gold"))));
    }

    private static Reward Gold => new("gold", LootItemType.Currency, Pay);

    /// <summary>Sends one random request.</summary>
    /// <returns>How often it has to pay.</returns>
    private static int Ask(Server.Player player, Random random)
    {
        var messages = player.InboxMessages;
        switch (random.Next(7))
        {
            case 0:
                messages.Insert(0, new($"{random.Next(1000)}", "", "", 0, openable: true, claimable: random.Next(2) == 0, [Gold]));
                return 0;
            case 1:
                var id = $"{random.Next(1000)}";
                var pays = messages.Exists(message => message.Id == id) ? 1 : 0;
                new ClaimInboxMessage().Handle(new(id), player);
                return pays;
            case 2:
                var all = messages.Select(static message => message.Id).Append("forged").ToList();
                var claimable = messages.Where(static message => message.Claimable).DistinctBy(static message => message.Id).Count();
                new ClaimAllInboxMessages().Handle(new() { InboxMessageId = [.. all.Distinct()] }, player);
                return claimable;
            case 3:
                var (claim, now) = (player.CampaignClaims.GetValueOrDefault("first_week"), player.Game.Now);
                var isDue = claim is { ClaimIndex: < 7 } && (claim.ClaimIndex == 0 || claim.NextClaimTime!.ToDateTime() <= now);
                Assert.Equal(isDue ? 1 : 0, new ClaimInboxCampaign().Handle(new("first_week"), player).Rewards.Count);
                return isDue ? 1 : 0;
            case 4:
                Assert.Empty(new ClaimInboxCampaign().Handle(new("forged"), player).Rewards);
                new InboxCampaignShown().Handle(new("forged"), player);
                return 0;
            case 5:
                player.Grant(new Reward("old_crate", LootItemType.Crate, random.Next(1, 30)));
                return 0;
            default:
                var crates = Math.Min(20, player.AmountOf(LootItemType.Crate, "old_crate"));
                Assert.Equal(crates, new RedeemCrates().Handle(new(), player).Results.Count);
                return (int)crates;
        }
    }
}
