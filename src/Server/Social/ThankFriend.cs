using QV.Protocol;

namespace QV.Server;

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
