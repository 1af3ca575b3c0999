using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>What the content has gained since the player's last visit, for new players everything.</summary>
internal static class Arrivals
{
    public static void Catch(Player player)
    {
        var (config, now) = (player.Realm.Config, player.Realm.Time);
        foreach (var (id, currency) in config.Currencies)
            player.Currencies.TryAdd(id, new(id, currency.RechargeRate, currency.StartingValue, currency.MaxValue) { LastRecharge = now });
        foreach (var id in config.Quests.Keys) player.Quests.TryAdd(id, new(id, QuestStatus.Active, 0));
        foreach (var id in config.InboxCampaigns.Keys)
            player.CampaignClaims.TryAdd(id, new(id, 0, DateTimeUTC.Epoc, now) { NextClaimIndex = 1, NextClaimTime = now });
        player.Profile.TutorialStates ??= [.. config.TutorialStates.Values.Where(state => state.Starting).Select(state => state.TutorialId)];
        player.Profile.TestBuckets ??= [];
    }
}
