using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>Pays honour to players whose leader has helped in another player's mission.</summary>
public static class Thanks
{
    private const int MissionsKept = 10;

    /// <summary>Call this when a mission is won. Strangers get their honour at once, friends and guild members when the player thanks them.</summary>
    public static void AllowThanks(this Player player, string missionInstanceId, string helperId)
    {
        if (!player.IsFriendOrGuildMate(helperId))
        {
            Honor(player.Game, helperId, player.Game.Config.Settings.StrangerHonorPoints);
            return;
        }
        var helpers = player.Notes.HelpersToThank;
        helpers[missionInstanceId] = helperId;
        if (helpers.Count > MissionsKept) helpers.Remove(helpers.Keys.First());
    }

    /// <summary>Sends the honour once for each mission.</summary>
    internal static void Thank(this Player player, string missionInstanceId)
    {
        if (!player.Notes.HelpersToThank.Remove(missionInstanceId, out var helperId)) return;
        var settings = player.Game.Config.Settings;
        Honor(player.Game, helperId, player.IsGuildMate(helperId) ? settings.GuildHonorPoints : settings.FriendHonorPoints);
    }

    /// <summary>Whether somebody is a friend or a guild mate.</summary>
    internal static bool IsFriendOrGuildMate(this Player player, string id) => player.IsGuildMate(id) || player.Friends.ContainsKey(id);

    internal static bool IsGuildMate(this Player player, string id) => player.Profile.GuildMembers?.Exists(mate => mate.GamerId == id) == true;

    private static void Honor(GameState game, string helperId, int points) =>
        game.Find(helperId)?.Grant(new Reward(game.Config.Settings.HonorPointsCurrencyId, LootItemType.Currency, points));
}
