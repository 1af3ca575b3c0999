using QV.Config;
using QV.Content;
using QV.Protocol;
using QV.Protocol.Debug;

namespace QV.Tests;

public sealed class ConditionTests
{
    /// <summary>The cases are part of the content.</summary>
    [Fact]
    public void Game_and_server_agree_on_every_kind_of_condition()
    {
        using var game = TestGame.Start();
        var (gates, cases) = (ConfigManager.Data.Gates2!, ConfigManager.Data.TestGates!);
        var kinds = gates.Values.SelectMany(gate => gate.Enumerate()).SelectMany(gate => gate.Shape.Fields.Where(field => gate.IsSet(field.Member)));
        Assert.Equal(Gate2.StaticShape.Fields.Count, kinds.Distinct().Count());

        var answer = game.Send(new EvalGatesRequest([.. cases.Select(test => gates[test.Gates])])).Results;
        Assert.Equal(cases.Select(test => (test.Gates, test.Result)),
            cases.Select(test => (test.Gates, UnlockUtils.HandleGate(gates[test.Gates], test.ForUnlock))));
        Assert.Equal(cases.Select(test => (test.Gates, test.ResultServer)), cases.Zip(answer, (test, result) => (test.Gates, result)));
        // A condition without a handler logs an error and counts as false.
        Assert.DoesNotContain(game.Log, line => line.StartsWith("Error"));
    }

    [Fact]
    public void The_server_judges_language_and_version_by_the_game_of_each_player()
    {
        using var first = TestGame.Start();
        using var second = TestGame.Start(first.Server);
        using (second.World.Enter()) LocalizationManager.ActiveLanguage = "German";
        second.Poll();
        Assert.Equal((false, true), (Allows(first, new() { Language = new(["German"]) }), Allows(second, new() { Language = new(["German"]) })));

        Gate2 older = new() { ClientVersion = new() { Lt = $"{GameVersion.Short}" } };
        Gate2 alsoOlder = new() { When_ = new(new() { Disabled = new() }, $"{GameVersion.Short}", ComparisonOperator.GreaterThanOrEqual) };
        first.Server.Change(state =>
        {
            var player = state.Find(IdOf(first))!;
            Assert.False(player.Allows(older) || player.Allows(alsoOlder));
            player.PlaysWith(null, "0.1");
            Assert.True(player.Allows(older) && player.Allows(alsoOlder));
        });

        static string IdOf(TestGame game) => game.Transport.ActiveSession!.GamerId;
        static bool Allows(TestGame game, Gate2 gate) => game.Server.Query(state => state.Find(IdOf(game))!.Allows(gate));
    }

    [Fact]
    public void An_event_ends_for_game_and_server_at_the_same_time()
    {
        using var game = TestGame.Start();
        Gate2 gate = new() { Event = new(["interlude"], EventPhases.Main) };
        for (var minute = 0.5; minute < 10; minute++)
        {
            game.Server.Clock.Shift = new DateTime(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc).AddMinutes(minute) - game.Server.Clock.Source();
            ServerTimeManager.Instance.ResetSamples();
            var answer = game.Send(new EvalGatesRequest([gate])).Results[0];
            Assert.Equal(answer, UnlockUtils.HandleGate(gate, forUnlock: false));
        }
    }

    [Theory]
    [InlineData(5.99, null)]
    [InlineData(6.9, null)]
    [InlineData(7.1, ErrorReason.RequestSpecific)]
    public void What_is_pressed_in_the_last_moment_is_still_sold(double minute, ErrorReason? refusal)
    {
        using var game = TestGame.Start();
        game.Server.Change(static state => state.Config.GachaOffers["tide_chest"].Gate2 = Gates.Around(Festivals.Interlude));
        game.Change(static player => player.Grant(new Profile.Reward("gold", LootItemType.Currency, 50_000)));
        game.Server.Clock.Shift = new DateTime(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc).AddMinutes(minute) - game.Server.Clock.Source();
        Assert.Equal(refusal, game.Refusal(new PurchaseOfferRequest("tide_chest", OfferType.Gacha)));
    }
}
