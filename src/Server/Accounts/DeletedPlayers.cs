namespace QV.Server;

internal static class DeletedPlayers
{
    /// <summary>Removes what a profile contains about players whose accounts were deleted.</summary>
    public static void ForgetDeletedPlayers(this Player player)
    {
        var (profile, notes) = (player.Profile, player.Notes);
        var removed = player.FriendRequests.RemoveAll(invitation => IsGone(invitation.Inviter.GamerId))
            + (profile.InboxGuildInvites?.RemoveAll(invitation => IsGone(invitation.Inviter.GamerId)) ?? 0)
            + Remove(player.Friends, static friend => friend.Key) + Remove(notes.HelpersToThank, static helper => helper.Value)
            + Remove(profile.FriendLastTakenTimes, static friend => friend.Key) + Remove(profile.FriendLastRBShareTimes, static friend => friend.Key);
        // Battles that were never ended.
        if (notes.Mission is { Helper: { } helper } mission && IsGone(helper))
        {
            mission.Helper = null;
            removed++;
        }
        if (notes.Battle is { GuildWarMatch: { } match, Defender: { } defender } && IsGone(defender) && !player.Game.HasShared<SharedGuildWar>(match))
        {
            notes.Battle = null;
            removed++;
        }
        if (removed > 0) player.Game.RewriteLater();

        bool IsGone(string id) => player.Game.FindCard(id) is null;

        int Remove<T>(OrderedMap<string, T>? map, Func<KeyValuePair<string, T>, string> idOf)
        {
            var gone = (map ?? []).Where(entry => IsGone(idOf(entry))).ToList();
            foreach (var entry in gone) map!.Remove(entry.Key);
            return gone.Count;
        }
    }
}
