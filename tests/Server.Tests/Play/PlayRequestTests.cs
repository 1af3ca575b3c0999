using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Tests;

/// <summary>Tests the requests of the Play tab with what an honest client never sends.</summary>
public sealed class PlayRequestTests : IDisposable
{
    private const string Quest = "first_light", Mission = "fetch_props", Friend = "bot_osric", Stranger = "bot_tobias";

    private readonly TestGame _game = TestGame.Start();
    private readonly IDisposable _entered;

    private static Profile.Player Me => ProfileManager.Player;

    public PlayRequestTests()
    {
        _entered = _game.World.Enter();
        _game.Change(player => player.Stats.Level = 5);
        _game.Poll();
    }

    public void Dispose()
    {
        _entered.Dispose();
        _game.Dispose();
    }

    [Fact]
    public void Requests_for_what_is_not_due_change_nothing()
    {
        _game.Send(new StartAllyMissionRequest(Mission, Friend));
        var (revision, gold) = (Me.BasicInfo!.Revision, Me.Currencies!["gold"].Amount);

        foreach (var id in new[] { Quest, "daily_missions", "no such quest", "" }) Assert.Empty(_game.Send(new QuestClaimRequest(id)).Results);
        Assert.Empty(_game.Send(new QuestClaimAllRequest([.. Enumerable.Repeat(Quest, 10_000)])).Results);
        _game.Send(new QuestModalViewedRequest(new() { ["no such quest"] = QuestModalState.ViewedComplete, [Quest] = (QuestModalState)99 }));
        _game.Send(new ClaimAllyMissionRequest(Mission, thankAlly: true));
        _game.Send(new ClaimAllyMissionRequest("no such mission", thankAlly: true));
        _game.Send(new NewItemSeenRequest(new() { [LootItemType.Currency] = new(["gold"]), [(LootItemType)99] = new(["gold"]) }));
        foreach (var (mission, ally) in new[] { (Mission, "bot_juniper"), ("beacon_watch", Friend), ("no such mission", "bot_juniper"),
            ("moth_watch", "bot_juniper"), ("beacon_watch", Stranger), ("beacon_watch", Me.BasicInfo.GamerId), ("", "") })
            Assert.NotNull(_game.Refusal(new StartAllyMissionRequest(mission, ally)));

        _game.Poll();
        Assert.Equal((revision, gold), (Me.BasicInfo.Revision, Me.Currencies["gold"].Amount));
    }

    [Fact]
    public void A_quest_that_is_named_twice_pays_once()
    {
        _game.Change(player => player.Quests[Quest].Progress = 1);
        var gold = Me.Currencies!["gold"].Amount;
        Assert.Single(_game.Send(new QuestClaimAllRequest([Quest, Quest])).Results);
        Assert.Empty(_game.Send(new QuestClaimRequest(Quest)).Results);
        Assert.Equal(gold + 500, Me.Currencies["gold"].Amount);
    }
}
