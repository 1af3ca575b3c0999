namespace QV.Server;

internal static class DeletedPlayers
{
    /// <summary>Removes what a profile contains about players whose accounts were deleted.</summary>
    public static void ForgetDeletedPlayers(this Player player)
    {
        var (profile, helpers) = (player.Profile, player.Notes.HelpersToThank);
        var removed = player.FriendRequests.RemoveAll(invitation => IsGone(invitation.Inviter.GamerId))
            + (profile.InboxGuildInvites?.RemoveAll(invitation => IsGone(invitation.Inviter.GamerId)) ?? 0)
            + player.Friends.Keys.Where(IsGone).ToArray().Count(player.Friends.Remove)
            + helpers.Where(helper => IsGone(helper.Value)).ToArray().Count(helper => helpers.Remove(helper.Key));
        foreach (var times in new[] { profile.FriendLastTakenTimes, profile.FriendLastRBShareTimes })
            if (times is not null) removed += times.Keys.Where(IsGone).ToArray().Count(times.Remove);
        if (removed > 0) player.Game.RewriteLater();

        bool IsGone(string id) => player.Game.FindCard(id) is null;
    }
}
