using QV.Protocol;

namespace QV.Server;

/// <summary>Players who are no friends yet and would lend their leader.</summary>
public sealed class FetchStrangers : Handler<FetchStrangersRequest, FetchStrangersResponse>
{
    private const int Most = 5;

    public override FetchStrangersResponse Answer(FetchStrangersRequest ask, Player player)
    {
        var strangers = player.Realm.Bots.Where(bot => !player.Friends.ContainsKey(bot.Id)).ToArray();
        player.Realm.Random.Shuffle(strangers);
        return new([.. strangers.Take(Most).Select(bot => bot.Card)]);
    }
}

public static class Thanks
{
    private const int MissionsKept = 10;

    /// <summary>Lets the player thank the helper of a mission. To be called when such a mission is won.</summary>
    public static void AllowThanks(this Player player, string missionInstanceId)
    {
        var missions = player.Notes.MissionsToThank;
        missions.Add(missionInstanceId);
        if (missions.Count > MissionsKept) missions.RemoveAt(0);
    }
}

/// <summary>Pays for the thanks once per mission.</summary>
public sealed class ThankFriend : Handler<ThankFriendRequest, ThankFriendResponse>
{
    public override ThankFriendResponse Answer(ThankFriendRequest ask, Player player)
    {
        var settings = player.Realm.Config.Settings;
        if (player.Notes.MissionsToThank.Remove(ask.MissionInstanceId))
            player.Grant(new Profile.Reward(settings.HonorPointsCurrencyId, Config.LootItemType.Currency, settings.FriendHonorPoints));
        return new();
    }
}
