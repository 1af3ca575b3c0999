using QV.Protocol;

namespace QV.Server;

/// <summary>Distributes all gifts in stock evenly. Gifts that the current release doesn't know stay in stock.</summary>
public sealed class ShareOutGifts : Handler<AutomaticSendGiftsRequest, AutomaticSendGiftsResponse>
{
    public override AutomaticSendGiftsResponse Handle(AutomaticSendGiftsRequest request, Player player)
    {
        var mates = (player.Profile.GuildMembers ?? []).Select(mate => mate.GamerId).Where(id => id != player.Id).ToList();
        if (mates.Count == 0) return new();
        foreach (var (gift, stock) in player.Gifts.Where(owned => player.Game.Config.Gifts.ContainsKey(owned.Key)).ToArray())
        {
            var (each, left) = Math.DivRem((int)stock, mates.Count);
            player.Send(gift, [.. mates.Select((mate, index) => KeyValuePair.Create(mate, each + (index < left ? 1 : 0)))]);
        }
        return new();
    }
}
