using QV.Protocol;

namespace QV.Server;

/// <summary>Returns players who are not friends yet and whose leader can help in missions.</summary>
public sealed class FetchStrangers : Handler<FetchStrangersRequest, FetchStrangersResponse>
{
    private const int Most = 5;

    public override FetchStrangersResponse Answer(FetchStrangersRequest ask, Player player)
    {
        var strangers = player.Realm.Bots.Where(bot => !player.Friends.ContainsKey(bot.Id)).Select(bot => bot.Card).ToList();
        // A leader who is much stronger than the team would win early missions alone.
        var level = player.Realm.Rules.HelperLevelLead + player.Heroes.Values.Select(hero => hero.Level).DefaultIfEmpty(0).Max();
        var fitting = strangers.Where(stranger => stranger.LeaderLevel <= level).ToArray();
        if (fitting.Length == 0) fitting = [.. strangers.OrderBy(stranger => stranger.LeaderLevel).Take(1)];
        player.Realm.Random.Shuffle(fitting);
        return new([.. fitting.Take(Most).OrderByDescending(stranger => stranger.LeaderLevel)]);
    }
}
