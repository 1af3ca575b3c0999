using QV.Protocol;

namespace QV.Server;

/// <summary>Returns players who are not friends yet and whose leader can help in missions.</summary>
public sealed class FetchStrangers : Handler<FetchStrangersRequest, FetchStrangersResponse>
{
    private const int Most = 5;

    public override FetchStrangersResponse Answer(FetchStrangersRequest ask, Player player)
    {
        var strangers = player.Realm.Bots.Where(bot => !player.Friends.ContainsKey(bot.Id)).ToArray();
        // Friends rest after a mission, but somebody has to be there to help at once.
        if (strangers.Length == 0) strangers = [.. player.Realm.Bots];
        player.Realm.Random.Shuffle(strangers);
        return new([.. strangers.Take(Most).Select(bot => bot.Card)]);
    }
}
