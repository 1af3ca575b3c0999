using QV.Protocol;

namespace QV.Server;

/// <summary>
/// Distributes all gifts in stock evenly among members with room for them; random ones get what is left over. Gifts that the current release doesn't
/// know stay in stock.
/// </summary>
public sealed class ShareOutGifts : Handler<AutomaticSendGiftsRequest, AutomaticSendGiftsResponse>
{
    public override AutomaticSendGiftsResponse Handle(AutomaticSendGiftsRequest request, Player player)
    {
        foreach (var (gift, stock) in player.Gifts.Where(owned => player.Game.Config.Gifts.ContainsKey(owned.Key)).ToArray())
        {
            var mates = (player.Profile.GuildMembers ?? []).Select(mate => mate.GamerId).Where(id => id != player.Id && player.Game.TakesGifts(id)).ToArray();
            if (mates.Length == 0) break;
            player.Game.Random.Shuffle(mates);
            var (each, left) = Math.DivRem((int)stock, mates.Length);
            player.Send(gift, [.. mates.Select((mate, index) => KeyValuePair.Create(mate, each + (index < left ? 1 : 0)))]);
        }
        return new();
    }
}
