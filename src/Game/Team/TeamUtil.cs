using System.Collections;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Manages the player's teams while they are edited. Edits apply locally at once; the server gets all teams together when a screen
/// calls <see cref="SyncServerIfNeeded"/>, or after a pause. Group and team indexes are places in these lists, and have to be valid.
/// </summary>
public sealed class TeamUtil : Singleton<TeamUtil>
{
    /// <summary>Seconds from the last edit until it is sent, even if the player stays on the screen.</summary>
    private const float SyncDelay = 1;

    private Player? _owner;
    private Routine? _syncLater;
    private ThriftServer.Response<EquipTeamGroupsResponse>? _lastSync;

    public List<TeamGroup> TeamGroupList { get; private set; } = [];

    /// <summary>Whether there are edits that have not been sent.</summary>
    public bool NeedsServerSync
    {
        get;
        set
        {
            field = value;
            _syncLater?.Stop();
            _syncLater = value ? StartRoutine(SyncLater()) : null;
        }
    }

    private static Player Player => ProfileManager.Player;

    // --- Reading

    public TeamGroup GetTeamGroup(int groupIndex) => TeamGroupList[groupIndex];
    public Team GetTeam(int groupIndex, int teamIndex) => TeamGroupList[groupIndex].Teams[teamIndex];

    public Hero? GetHeroAt(int groupIndex, int teamIndex, int position, OrderedMap<string, Hero>? heroes = null) =>
        GetTeam(groupIndex, teamIndex).GetHeroAt(position, heroes ?? Player.Heroes ?? []);

    public Relic? GetRelicAt(int groupIndex, int teamIndex, int position, OrderedMap<string, Relic>? relics = null) =>
        GetTeam(groupIndex, teamIndex).GetRelicAt(position, relics ?? Player.Relics ?? []);

    /// <returns>-1 if the hero is not in the team.</returns>
    public int GetPosition(int groupIndex, int teamIndex, Hero hero) => GetTeam(groupIndex, teamIndex).GetEquippedPositionForHero(hero);

    public List<Team> GetEquippedTeams(int groupIndex, Hero hero) => TeamGroupList[groupIndex].Teams.FindAll(team => team.HeroIds.Contains(hero.HeroId));

    /// <summary>Returns the ids of the heroes in all teams, including the defenders in guild wars.</summary>
    public HashSet<string> GetHeroIdsInUse() =>
        [.. TeamGroupList.SelectMany(static group => group.Teams).SelectMany(static team => team.HeroIds), .. Player.GuildWarDefenderTeamInfo?.HeroIds ?? []];

    /// <summary>Returns the ids of the relics and gambits in all teams, including those of the defenders in guild wars.</summary>
    public HashSet<string> GetRelicIdsInUse() =>
        [.. TeamGroupList.SelectMany(static group => group.Teams).SelectMany(static team => team.RelicIds), .. Player.GuildWarDefenderTeamInfo?.RelicIds ?? []];

    /// <summary>Returns the team that was last used for such a battle, or the default one.</summary>
    public (TeamGroup Group, Team Team) GetTeamForSituation(ISituationProvider? activity)
    {
        var (group, team) = GetTeamIndexForSituation(activity);
        return (GetTeamGroup(group), GetTeam(group, team));
    }

    /// <inheritdoc cref="GetTeamForSituation"/>
    public (int GroupIndex, int TeamIndex) GetTeamIndexForSituation(ISituationProvider? activity)
    {
        if (SituationOf(activity) is { } situation)
        {
            for (var group = 0; group < TeamGroupList.Count; group++)
            {
                if (!TeamGroupList[group].LastUsedSituations.Contains(situation)) continue;
                var team = TeamGroupList[group].Teams.FindIndex(team => team.LastUsedSituations?.Contains(situation) == true);
                if (team >= 0) return (group, team);
            }
        }
        var preferences = UIPreferences.Instance;
        var index = preferences.DefaultTeamGroupIndex;
        return (index, Math.Clamp(preferences.DefaultTeamIndex, 0, Math.Max(0, TeamGroupList[index].Teams.Count - 1)));
    }

    // --- Editing

    public void EquipHero(int groupIndex, int teamIndex, int position, Hero hero)
    {
        var team = GetTeam(groupIndex, teamIndex);
        team.Equip(hero, position);
        Edited(team);
    }

    /// <returns>The hero who was there.</returns>
    public Hero? UnequipHero(int groupIndex, int teamIndex, int position)
    {
        if (GetHeroAt(groupIndex, teamIndex, position) is not { } hero) return null;
        var team = GetTeam(groupIndex, teamIndex);
        team.Unequip(hero);
        Edited(team);
        return hero;
    }

    public void EquipRelic(int groupIndex, int teamIndex, int position, Relic relic)
    {
        GetTeam(groupIndex, teamIndex).Equip(relic, position);
        NeedsServerSync = true;
    }

    /// <returns>The relic that was there.</returns>
    public Relic? UnequipRelic(int groupIndex, int teamIndex, int position)
    {
        NeedsServerSync = true;
        if (GetRelicAt(groupIndex, teamIndex, position) is not { } relic) return null;
        GetTeam(groupIndex, teamIndex).Unequip(relic);
        return relic;
    }

    /// <summary>Puts a hero into a slot. If the hero is in the team already, the two slots are swapped.</summary>
    public void PutHero(int groupIndex, int teamIndex, int position, Hero hero)
    {
        var (previousPosition, occupant) = (GetPosition(groupIndex, teamIndex, hero), GetHeroAt(groupIndex, teamIndex, position));
        if (previousPosition == position) return;
        if (previousPosition >= 0 && occupant is not null) EquipHero(groupIndex, teamIndex, previousPosition, occupant);
        else if (previousPosition >= 0) UnequipHero(groupIndex, teamIndex, previousPosition);
        EquipHero(groupIndex, teamIndex, position, hero);
    }

    /// <inheritdoc cref="PutHero"/>
    public void PutRelic(int groupIndex, int teamIndex, int position, Relic relic)
    {
        var (previousPosition, occupant) = (GetTeam(groupIndex, teamIndex).GetEquippedPositionForRelic(relic), GetRelicAt(groupIndex, teamIndex, position));
        if (previousPosition == position) return;
        if (previousPosition >= 0 && occupant is not null) EquipRelic(groupIndex, teamIndex, previousPosition, occupant);
        else if (previousPosition >= 0) UnequipRelic(groupIndex, teamIndex, previousPosition);
        EquipRelic(groupIndex, teamIndex, position, relic);
    }

    /// <summary>Like <see cref="PutHero"/>, for lists that are not teams.</summary>
    public static void PutInPlace(List<string> places, int position, string id)
    {
        while (places.Count <= position) places.Add(ProfileConstants.EmptyString);
        if (places.IndexOf(id) is >= 0 and var previousPosition) places[previousPosition] = places[position];
        places[position] = id;
    }

    public void UnequipHeroes(int groupIndex, int teamIndex)
    {
        GetTeam(groupIndex, teamIndex).UnequipHeroes();
        NeedsServerSync = true;
    }

    public void UnequipRelics(int groupIndex, int teamIndex)
    {
        GetTeam(groupIndex, teamIndex).UnequipRelics();
        NeedsServerSync = true;
    }

    public void UnequipAll(int groupIndex, int teamIndex)
    {
        UnequipHeroes(groupIndex, teamIndex);
        UnequipRelics(groupIndex, teamIndex);
    }

    public void SetTeamDisplay(int groupIndex, int teamIndex, string name) => SetTeamDisplay(groupIndex, GetTeam(groupIndex, teamIndex), name);

    /// <summary>A team of another group keeps its name.</summary>
    public void SetTeamDisplay(int groupIndex, Team team, string name)
    {
        if (!TeamGroupList[groupIndex].Teams.Contains(team)) return;
        team.Display = name;
        NeedsServerSync = true;
    }

    /// <param name="fromTeam">A clone: it becomes the team there.</param>
    public void CopyTeam(Team fromTeam, int toTeamIndex, int toGroupIndex)
    {
        (fromTeam.TeamIndex, fromTeam.GroupIndex) = (toTeamIndex, toGroupIndex);
        TeamGroupList[toGroupIndex].Teams[toTeamIndex] = fromTeam;
        NeedsServerSync = true;
    }

    /// <summary>Moves a team before the one at the target index, or to the end.</summary>
    public void MoveTeamInGroup(int movingTeamIndex, int targetTeamIndex, int groupIndex)
    {
        var teams = TeamGroupList[groupIndex].Teams;
        var team = teams[movingTeamIndex];
        teams.RemoveAt(movingTeamIndex);
        teams.Insert(Math.Min(targetTeamIndex > movingTeamIndex ? targetTeamIndex - 1 : targetTeamIndex, teams.Count), team);
        foreach (var (index, each) in teams.Index()) each.TeamIndex = index;
        NeedsServerSync = true;
    }

    public void SwapTeams(int firstTeamIndex, int firstGroupIndex, int secondTeamIndex, int secondGroupIndex)
    {
        var (first, second) = (GetTeam(firstGroupIndex, firstTeamIndex), GetTeam(secondGroupIndex, secondTeamIndex));
        CopyTeam(second, firstTeamIndex, firstGroupIndex);
        CopyTeam(first, secondTeamIndex, secondGroupIndex);
    }

    /// <summary>Empties the slots of heroes who have left the collection. The server has done the same.</summary>
    public void RefreshHeroIds()
    {
        foreach (var team in TeamGroupList.SelectMany(static group => group.Teams))
            for (var i = 0; i < team.HeroIds.Count; i++)
                if (Player.Heroes?.ContainsKey(team.HeroIds[i]) != true) team.HeroIds[i] = ProfileConstants.EmptyString;
    }

    // --- The teams for each kind of battle

    /// <summary>Stores the team as the last used one for such battles, and as the default.</summary>
    /// <param name="sync">Whether to send it to the server.</param>
    public void SetTeamGroupForSituation(int groupIndex, int teamIndex, ISituationProvider? activity, bool sync)
    {
        if (SituationOf(activity) is { } situation && TeamGroup.MarkLastUsed(TeamGroupList, groupIndex, teamIndex, situation) && sync) NeedsServerSync = true;
        (UIPreferences.Instance.DefaultTeamGroupIndex, UIPreferences.Instance.DefaultTeamIndex) = (groupIndex, teamIndex);
    }

    /// <inheritdoc cref="SetTeamGroupForSituation"/>
    public IEnumerator SetTeamAndSyncForSituation(int groupIndex, int teamIndex, ISituationProvider? activity, bool sync)
    {
        SetTeamGroupForSituation(groupIndex, teamIndex, activity, sync);
        if (sync && SyncServerIfNeeded() is { } response) yield return response;
    }

    // --- The server

    /// <summary>Sends a copy of the teams, since they may be edited again before the request leaves the queue.</summary>
    public ThriftServer.Response<EquipTeamGroupsResponse> SyncServer() =>
        _lastSync = ThriftServer.Instance.Send(new EquipTeamGroupsRequest(TeamGroupList.ConvertAll(static group => group.Clone())));

    /// <returns>Null if there is nothing to send.</returns>
    public ThriftServer.Response<EquipTeamGroupsResponse>? SyncServerIfNeeded()
    {
        if (!NeedsServerSync) return null;
        NeedsServerSync = false;
        return SyncServer();
    }

    /// <summary>Sends pending edits, and returns what to wait for before the game closes.</summary>
    public IWait? SyncBeforeClosing() => SyncServerIfNeeded() ?? _lastSync;

    /// <summary>Drops edits that the server has not confirmed, since it may have refused them.</summary>
    public void HandleAppRestart()
    {
        if (_lastSync is { Done: false }) _owner = null;
        _lastSync = null;
    }

    /// <summary>Applies the server's teams except for their names. If they lack the latest edits, only removes heroes that have left the collection.</summary>
    public void UpdateTeamGroups(List<TeamGroup> teamGroups)
    {
        if (_owner != Player)
        {
            (_owner, TeamGroupList, NeedsServerSync) = (Player, [], false);
            UIPreferences.Instance.Forget();
        }
        var isOutdated = NeedsServerSync || (_lastSync is { Done: false } sync && ThriftServer.Instance.CurrentRequest?.Response != sync);
        // The profile keeps its own situations. Here they change with each choice, of which the server learns only if a battle starts.
        var copies = teamGroups.ConvertAll(static group => group.Clone());
        Fit(TeamGroupList, copies);
        foreach (var (localGroup, serverGroup, copy) in TeamGroupList.Zip(teamGroups, copies))
        {
            localGroup.ApplyTeamGroup(serverGroup);
            Fit(localGroup.Teams, copy.Teams);
            if (isOutdated) continue;
            localGroup.LastUsedSituations = copy.LastUsedSituations;
            foreach (var (team, other, situations) in localGroup.Teams.Zip(serverGroup.Teams, copy.Teams.Select(static team => team.LastUsedSituations)))
            {
                team.ApplyTeam(other);
                team.LastUsedSituations = situations;
            }
        }
        if (isOutdated) RefreshHeroIds();
    }

    protected override void OnCreated()
    {
        ProfileManager.Instance.Updated += changes =>
        {
            if (changes.TeamGroups is not null || _owner != Player) UpdateTeamGroups(Player.TeamGroups ?? []);
        };
        if (ProfileManager.Player?.TeamGroups is { } groups) UpdateTeamGroups(groups);
    }

    private IEnumerator SyncLater()
    {
        yield return Wait.Seconds(SyncDelay);
        // After a restart, another player may sign in. These edits are dropped then.
        yield return Wait.Until(static () => ThriftServer.Instance.IsAuthenticated);
        _syncLater = null;
        SyncServerIfNeeded();
    }

    private static void Fit<T>(List<T> local, List<T> server)
    {
        if (local.Count > server.Count) local.RemoveRange(server.Count, local.Count - server.Count);
        else local.AddRange(server.Skip(local.Count));
    }

    private static string? SituationOf(ISituationProvider? activity) => Config.Situation.ForTeams(ConfigManager.Data, activity);

    private void Edited(Team team)
    {
        NeedsServerSync = true;
        Analytics.Instance.TeamEquip(team);
    }
}
