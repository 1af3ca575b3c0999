using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>Brings a player's profile up to date with the current release. New players get everything from it.</summary>
internal static class ContentUpdate
{
    public static void Apply(Player player)
    {
        // Earlier versions paid these without a list.
        player.Notes.RegionsPaid ??= [.. player.Missions.MasteredRegions];
        if (player.Notes.ContentDigest == player.Game.Content.Digest) return;
        player.Notes.ContentDigest = player.Game.Content.Digest;
        var (config, profile, now) = (player.Game.Config, player.Profile, player.Game.Time);
        UpdateBalances(player);
        var sold =
            (config.InboxCampaignOffers?.Values.Where(offer => offer.IsIAP || offer.CurrencyCost > 0).Select(offer => offer.InboxCampaignId) ?? []).ToHashSet();
        foreach (var id in config.InboxCampaigns.Keys.Except(sold))
            player.CampaignClaims.TryAdd(id, new(id, 0, DateTimeUTC.Epoc, now) { NextClaimIndex = 1, NextClaimTime = now });
        profile.TutorialStates ??= [.. config.TutorialStates.Values.Where(state => state.Starting).Select(state => state.TutorialId)];
        profile.TestBuckets ??= [];
        profile.HeroHistories ??= [];
        foreach (var hero in player.Heroes.Values) profile.HeroHistories[hero.ConfigHeroId] = HeroHistory.Owned;
        // The last release may have lacked the skins that are still to be paid, or the furthest mission.
        if (player.Notes.DuplicateSkins.Exists(config.Skins.ContainsKey) || player.Notes.SurplusShards.Keys.Any(config.Catalysts.ContainsKey))
            profile.HasAutoDustToShow = true;
        foreach (var id in profile.CompletedMissionMoves?.Keys.ToArray() ?? [])
            if (config.Missions.GetValueOrDefault(id) is { Region: { } region } mission) player.Missions.Advance(mission, region);
    }

    /// <summary>Updates the rates and limits of balances to those of the configuration.</summary>
    private static void UpdateBalances(Player player)
    {
        var (config, now) = (player.Game.Config, player.Game.Now);
        foreach (var (id, currency) in config.Currencies)
        {
            if (currency.IsGlobal || currency.IsGuild) continue;
            var max = id == config.Settings.StaminaCurrencyId ? config.PlayerLevelCurveAt(player.Stats.Level).MaxStamina : currency.MaxValue;
            if (player.Currencies.TryGetValue(id, out var balance)) balance.Reconfigure(currency, max, now);
            else player.Currencies[id] = Balances.New(currency, max, now);
        }
    }
}
