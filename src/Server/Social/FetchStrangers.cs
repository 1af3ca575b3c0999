using QV.Protocol;

namespace QV.Server;

/// <summary>Returns players who are not friends yet and whose leader can help in missions.</summary>
public sealed class FetchStrangers : Handler<FetchStrangersRequest, FetchStrangersResponse>
{
    private const int MaxStrangers = 5;

    public override FetchStrangersResponse Handle(FetchStrangersRequest request, Player player)
    {
        var strangers = player.Game.Bots.Where(bot => !player.Friends.ContainsKey(bot.Id)).Select(bot => bot.Card).ToList();
        // Friends rest after a mission, but somebody has to be there to help at once.
        if (strangers.Count == 0) strangers = [.. player.Game.Bots.Select(bot => bot.Card)];
        // A leader who is much stronger than the team would win early missions alone.
        var level = player.Game.Rules.HelperLevelLead + player.Heroes.Values.Select(hero => hero.Level).DefaultIfEmpty(0).Max();
        var fitting = strangers.Where(stranger => stranger.LeaderLevel <= level).OrderByDescending(stranger => stranger.LeaderLevel).Take(MaxStrangers).ToList();
        return new(fitting.Count > 0 ? fitting : [strangers.MinBy(stranger => stranger.LeaderLevel)!]);
    }
}
