using QV.Config;
using QV.Profile;

namespace QV.Server;

public sealed partial class Player
{
    /// <summary>
    /// Corrects times that were stored while the machine's clock was ahead. Otherwise balances, allies and campaigns would
    /// wait until the clock gets there again, and trials would last until then.
    /// </summary>
    private void CorrectClock()
    {
        var (config, now) = (Game.Config, Game.Now);
        foreach (var balance in Currencies.Values) balance.CorrectClock(now);
        var latestTrial = Game.UnixSeconds + Game.Rules.VipTrialDays * 24L * 60 * 60;
        if (Notes.IsSetVipTrialEnd && Notes.VipTrialEnd > latestTrial) Notes.VipTrialEnd = latestTrial;
        foreach (var (id, started) in AllyMissions)
            if (config.AllyMissions.TryGetValue(id, out var mission) && IsAfter(started.EndTime, now.AddSeconds(started.InProgress ? mission.MissionDurationSeconds : mission.CooldownDurationSeconds), out var end)) started.EndTime = end;
        foreach (var (id, claim) in CampaignClaims)
            if (config.InboxCampaigns.TryGetValue(id, out var campaign)
                && IsAfter(claim.NextClaimTime, now + (campaign.IsFinished(_profile) ? TimeSpan.FromSeconds(campaign.RecapSeconds) : TimeSpan.FromMinutes(campaign.ClaimIntervalMinutes)), out var due)) claim.NextClaimTime = due;
        foreach (var times in new[] { _profile.FriendLastTakenTimes, _profile.FriendLastRBShareTimes })
            foreach (var (id, time) in times?.ToArray() ?? [])
                if (IsAfter(time, now, out var latest)) times![id] = latest;
    }

    /// <param name="corrected">The latest possible time.</param>
    private static bool IsAfter(DateTimeUTC? time, DateTime latest, out DateTimeUTC corrected)
    {
        corrected = DateTimeUTC.FromDateTime(latest);
        return time?.CompareTo(corrected) > 0;
    }
}
