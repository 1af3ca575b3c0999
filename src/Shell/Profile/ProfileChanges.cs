using QV.Profile;

namespace QV;

/// <summary>
/// Compares the profile with its state after the previous update. Values seen for the first time don't count as
/// changes.
/// </summary>
internal sealed class ProfileChanges
{
    private readonly Dictionary<string, int> _lastGuildMemberCounts = [];
    private List<string> _lastTutorialStates = [];
    private Dictionary<string, int> _lastLeaderboardPlacements = [], _nextLeaderboardPlacements = [];

    public void Report(Player player)
    {
        var analytics = Analytics.Instance;
        if (player.TutorialStates is { } open)
        {
            // A step that is no longer open is complete.
            foreach (var state in _lastTutorialStates)
                if (!open.Contains(state)) analytics.TutorialStep(state);
            _lastTutorialStates = open;
        }
        if (player.Leaderboards is { } leaderboards)
        {
            _nextLeaderboardPlacements.Clear();
            foreach (var (id, leaderboard) in leaderboards)
            {
                if (_lastLeaderboardPlacements.TryGetValue(id, out var last) && leaderboard.YourPlacement < last)
                    analytics.ChangeLeaderboardUp(leaderboard, last, leaderboard.YourPlacement);
                _nextLeaderboardPlacements[id] = leaderboard.YourPlacement;
            }
            (_lastLeaderboardPlacements, _nextLeaderboardPlacements) = (_nextLeaderboardPlacements, _lastLeaderboardPlacements);
        }
        if (player.GuildInfo is { } guild)
        {
            if (_lastGuildMemberCounts.TryGetValue(guild.GuildId, out var last) && last != guild.MemberCount)
                analytics.GuildMemberCountChange(guild, last, guild.MemberCount);
            _lastGuildMemberCounts[guild.GuildId] = guild.MemberCount;
        }
    }
}
