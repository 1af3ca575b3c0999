using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>What a release brings that the player does not have yet; for new players that is everything.</summary>
internal static class Arrivals
{
    public static void Catch(Player player)
    {
        if (player.Notes.ContentVersion == player.Realm.ContentVersion) return;
        player.Notes.ContentVersion = player.Realm.ContentVersion;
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
