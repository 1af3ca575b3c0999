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
        UnlockDefender();
        (player.Notes.Mission, player.Notes.Battle) = (null, null);
    }

    /// <summary>
    /// Lets others attack the defender of an open guild-war battle. The battle stays open, since its victories may still be on their way.
    /// </summary>
    public void UnlockDefender()
    {
        if (player.Notes.Battle is { GuildWarMatch: { } match, Defender: { } defender })
            player.Game.FindShared<SharedGuildWar>(match)?.Unlock(defender, player.Id);
    }

    public OpenBattle Open()
    {
        Close();
        return player.Notes.Battle = new(Guid.NewGuid().ToString("N"), player.Game.UnixSeconds);
    }

    /// <returns>Null if that battle has ended.</returns>
    public OpenBattle? Find(string instanceId) => player.Notes.Battle is { } open && open.InstanceId == instanceId ? open : null;

    /// <summary>Takes the price of a battle and the scrolls that the team uses, and stores which team was used.</summary>
    /// <exception cref="Refusal">There is no such team, the price is too high, or a scroll has no effect in the battle.</exception>
    public void Enter(int group, int team, List<string>? scrolls, ISituationProvider? battle, string currency = "", long cost = 0)
    {
        CheckTeam(group, team, hasHelper: false);
        List<Profile.Reward> price = PriceOf(scrolls, battle);
        if (currency != "" && cost > 0) price.Add(new(currency, LootItemType.Currency, cost));
        player.Charge(price);
        Remember(group, team, battle);
    }

    /// <summary>Stores which team was used last, also for battles of this kind.</summary>
    public void Remember(int group, int team, ISituationProvider? battle)
    {
        player.Profile.Preferences = new(team) { LastUsedGroupIndex = group };
        if (Situation.ForTeams(player.Game.Config, battle) is { } situation) Profile.TeamGroup.MarkLastUsed(player.Profile.TeamGroups!, group, team, situation);
    }

    /// <exception cref="Refusal">There is no such team, or nobody is in it.</exception>
    public void CheckTeam(int group, int team, bool hasHelper)
    {
        if (player.Profile.TeamGroups?.ElementAtOrDefault(group)?.Teams.ElementAtOrDefault(team) is not { } chosen)
            throw new Refusal($"there is no team {team} in group {group}");
        if (!hasHelper && !chosen.HeroIds.Exists(player.Heroes.ContainsKey)) throw new Refusal("nobody is in the team");
    }

    /// <summary>Returns the scrolls that a battle uses up.</summary>
    /// <exception cref="Refusal">They aren't the scrolls of one team, or one has no effect in the battle.</exception>
    public List<Profile.Reward> PriceOf(List<string>? scrolls, ISituationProvider? battle)
    {
        if (scrolls is null) return [];
        if (scrolls.Count > player.Profile.MaxScrollsPerTeam || scrolls.Distinct().Count() < scrolls.Count)
            throw new Refusal("these are not the scrolls of one team");
        foreach (var id in scrolls)
            if (player.Game.Config.Scrolls.GetValueOrDefault(id)?.GearSituation is { } gear
                && !Situation.SkillAppliesToSituations(gear.SituationIds, battle?.GetAttackerSituationIds()))
                throw new Refusal($"{id} has no effect in this battle");
        return scrolls.ConvertAll(static scroll => new Profile.Reward(scroll, LootItemType.Scroll, 1));
    }
}
