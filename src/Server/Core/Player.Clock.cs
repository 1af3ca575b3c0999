using static QV.Server.ServerClock;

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
        var trialEnd = now.AddDays(Game.Rules.VipTrialDays);
        if (Notes.VipTrialEnd > (trialEnd + LargestLag).UnixSeconds) Notes.VipTrialEnd = trialEnd.UnixSeconds;
        foreach (var (id, started) in AllyMissions)
            if (config.AllyMissions.TryGetValue(id, out var mission))
                started.EndTime =
                    Earlier(started.EndTime, now.AddSeconds(started.InProgress ? mission.MissionDurationSeconds : mission.CooldownDurationSeconds));
        foreach (var (id, claim) in CampaignClaims)
            if (claim.NextClaimTime is { } next && config.InboxCampaigns.TryGetValue(id, out var campaign))
                claim.NextClaimTime = Earlier(next,
                    now + (campaign.IsFinished(_profile) ? TimeSpan.FromSeconds(campaign.RecapSeconds) : TimeSpan.FromMinutes(campaign.ClaimIntervalMinutes)));
        // Their end is corrected when they pay. If the clock is behind for a moment, what was paid for must not end here.
        foreach (var (id, owned) in _profile.RecurringProducts ?? [])
            if (config.StoreProducts.TryGetValue(id, out var product))
                owned.NextClaimTime = Earlier(owned.NextClaimTime, now.AddSeconds(product.RecurringSeconds));
        // Collections that are sorted by this date would begin with them.
        foreach (var hero in Heroes.Values) hero.Acquired = Earlier(hero.Acquired, now);
        foreach (var relic in Relics.Values) relic.Acquired = Earlier(relic.Acquired, now);
        foreach (var skin in _profile.Skins?.Values ?? []) skin.Acquired = Earlier(skin.Acquired, now);
        foreach (var times in new[] { _profile.FriendLastTakenTimes, _profile.FriendLastRBShareTimes })
            foreach (var (id, time) in times?.ToArray() ?? [])
                times![id] = Earlier(time, now);
    }
}
