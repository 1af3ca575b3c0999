namespace QV.Server;

/// <summary>Once a day, a bot of the guild gives the player a present.</summary>
public sealed class GiveGift : Act
{
    private const int Hour = 60 * 60;

    public override string Kind => "gift";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.Find(owner) is not { } player) return;
        var giver = player.FindGuild()?.FindSpeakers(game, 1).FirstOrDefault();
        if (giver is null || game.Config.Gifts.Count == 0 || !player.HasRoomForGifts())
        {
            game.Plan<GiveGift>(owner, Hour, 2 * Hour);
            return;
        }
        game.Touch(giver, game.Now);
        player.Receive(game.PickWeighted(game.Config.Gifts.Values, static gift => gift.MaxRarityId == 1 ? 3 : 1).GiftId, 1, game.FindCard(giver)!.Display);
        game.Plan<GiveGift>(owner, 20 * Hour, 28 * Hour);
    }
}
