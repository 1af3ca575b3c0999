using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Checks and records a player's progress in missions.</summary>
public readonly struct MissionProgress(Player player)
{
    /// <summary>Returns a mission that the player may start now.</summary>
    /// <exception cref="Refusal">The mission is unknown or locked.</exception>
    public Mission Find(string id)
    {
        var (game, profile) = (player.Game, player.Profile);
        if (!game.Config.Missions.TryGetValue(id, out var mission) || !game.Rules.Missions.ContainsKey(id)) throw new Refusal($"there is no mission {id}");
        if (mission.IsOverFor(profile) || !game.Clock.IsOpenOrJustWas(() => mission.IsUnlocked(profile)))
            throw Refusal.ForPlayer(player, ServerTexts.MissionClosed, values: mission.Display);
        return mission;
    }

    /// <summary>Records a victory, and pays its rewards.</summary>
    public void Win(StartMissionResponse battle, int moves)
    {
        var game = player.Game;
        // A newer release may have removed the mission.
        if (game.Config.Missions.TryGetValue(battle.MissionId, out var mission)) Complete(mission, moves);
        else player.SetVictoryAside(battle.MissionId, moves);
        if (game.Rules.Victories.TryGetValue(battle.MissionId, out var step)) player.AdvanceTutorial(step);
        player.Grant(battle.FirstVictoryRewards ?? []);
        Reward(battle);
    }

    /// <summary>Pays the drops of the enemies, and the experience.</summary>
    public void Reward(StartMissionResponse battle)
    {
        var enemies = battle.MissionWaves.SelectMany(wave => wave.Enemies).ToList();
        player.Grant(enemies.SelectMany(enemy => enemy.Rewards));
        foreach (var enemy in enemies)
        {
            // Missions have variants of the same enemy.
            var kind = player.Game.Config.Enemies.GetValueOrDefault(enemy.EnemyId)?.HeroAssetId ?? enemy.EnemyId;
            (player.Profile.HeroHistories ??= []).TryAdd(kind, HeroHistory.Defeated);
            player.Count(QuestType.EnemyKilled, kind);
        }
        player.Count(QuestType.MissionCompleted, battle.MissionId);
        if (player.Game.Config.Missions.TryGetValue(battle.MissionId, out var mission))
            player.Grant(new Reward(player.Game.Config.Settings.XpCurrencyId, LootItemType.Currency, mission.PlayerXpGained));
    }

    /// <summary>All stars that the player has earned in campaigns.</summary>
    public int Stars
    {
        get
        {
            var (missions, profile) = (player.Game.Config.Missions, player.Profile);
            return profile.CompletedMissionMoves?.Keys.Sum(id =>
                missions.GetValueOrDefault(id) is { Region: not null } mission ? mission.StarCount(profile) : 0) ?? 0;
        }
    }

    /// <summary>Records the fewest moves, which determine the stars.</summary>
    internal void Complete(Mission mission, int moves)
    {
        var (profile, region) = (player.Profile, mission.Region);
        var completed = profile.CompletedMissionMoves ??= [];
        var stars = mission.StarCount(profile);
        completed[mission.MissionId] = completed.TryGetValue(mission.MissionId, out var best) ? Math.Min(best, moves) : moves;
        if (region is null) return;

        player.Count(QuestType.CampaignStarsEarned, mission.MissionId, mission.StarCount(profile) - stars);
        Advance(mission, region);
    }

    /// <summary>The regions in which the player has all stars.</summary>
    internal IEnumerable<string> MasteredRegions => player.Game.Config.Regions.Keys.Where(HasAllStars);

    /// <summary>Pays each region once for all its stars. The last one can also come with a new release, which asks for less.</summary>
    internal void PayRegions()
    {
        // Reading the profile links it, which creates the list for players of earlier versions.
        var (mastered, paid) = (MasteredRegions.ToHashSet(), player.Notes.RegionsPaid!);
        foreach (var (id, region) in player.Game.Config.Regions)
        {
            // If a release adds missions, clients promise the reward again.
            if (!mastered.Contains(id)) paid.Remove(id);
            else if (paid.Add(id) && region.RewardCurrencyId != "")
                player.Grant(new Reward(region.RewardCurrencyId, LootItemType.Currency, region.RewardCurrencyAmount));
        }
    }

    private bool HasAllStars(string region)
    {
        var (config, profile) = (player.Game.Config, player.Profile);
        return config.RegionMissionIdsLookup[region].MissionIds is { Count: > 0 } missions
            && missions.TrueForAll(id => config.Missions.GetValueOrDefault(id)?.StarCount(profile) == 3);
    }

    /// <summary>Updates the furthest mission of a world, which never moves back.</summary>
    public void Advance(Mission mission, Region region)
    {
        var furthest = player.Profile.HighestCompletedMissionIds ??= [];
        if (furthest.TryGetValue(region.WorldId, out var id) && player.Game.Config.Missions.TryGetValue(id, out var furthestMission)
            && furthestMission.Region is { } furthestRegion
            && (furthestRegion.IndexInWorld, furthestMission.IndexInRegion).CompareTo((region.IndexInWorld, mission.IndexInRegion)) >= 0) return;
        furthest[region.WorldId] = mission.MissionId;
    }
}
