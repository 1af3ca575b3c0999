using QV.Config;

namespace QV.Server;

/// <summary>
/// The battles of a player, who fights one at a time. The end of a battle may never arrive, so that the next start closes
/// what is open.
/// </summary>
internal readonly struct OpenBattles(Player player)
{
    /// <summary>Closes the open battle, if any, without rewards.</summary>
    public void Close()
    {
        if (player.Notes.Battle is { GuildWarMatch: { } match, Defender: { } defender }) player.Game.FindShared<SharedGuildWar>(match)?.Unlock(defender, player.Id);
        (player.Notes.Mission, player.Notes.Battle) = (null, null);
    }

    public OpenBattle Open()
    {
        Close();
        return player.Notes.Battle = new(Guid.NewGuid().ToString("N"), player.Game.UnixSeconds);
    }

    /// <returns>Null if that battle has ended.</returns>
    public OpenBattle? Find(string instanceId) => player.Notes.Battle is { } open && open.InstanceId == instanceId ? open : null;

    /// <summary>Takes the price of a battle and the scrolls that the team uses, and stores which team was used.</summary>
    /// <exception cref="Refusal">There is no such team, or the price is too high.</exception>
    public void Enter(int group, int team, List<string>? scrolls, string currency = "", long cost = 0)
    {
        CheckTeam(group, team, hasHelper: false);
        List<Profile.Reward> price = PriceOf(scrolls, player);
        if (currency != "" && cost > 0) price.Add(new(currency, LootItemType.Currency, cost));
        player.Charge(price);
        player.Profile.Preferences = new(team) { LastUsedGroupIndex = group };
    }

    /// <exception cref="Refusal">There is no such team, or nobody is in it.</exception>
    public void CheckTeam(int group, int team, bool hasHelper)
    {
        if (player.Profile.TeamGroups?.ElementAtOrDefault(group)?.Teams.ElementAtOrDefault(team) is not { } chosen) throw new Refusal($"there is no team {team} in group {group}");
        if (!hasHelper && !chosen.HeroIds.Exists(player.Heroes.ContainsKey)) throw new Refusal("nobody is in the team");
    }

    /// <summary>Returns the scrolls that a battle uses up.</summary>
    internal static List<Profile.Reward> PriceOf(List<string>? scrolls, Player player)
    {
        if (scrolls is null) return [];
        if (scrolls.Count > player.Profile.MaxScrollsPerTeam || scrolls.Distinct().Count() < scrolls.Count) throw new Refusal("these are not the scrolls of one team");
        return scrolls.ConvertAll(static scroll => new Profile.Reward(scroll, LootItemType.Scroll, 1));
    }
}
