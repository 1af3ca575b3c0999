namespace QV;

/// <summary>What stands on the map. Analytics know the kinds by their names.</summary>
public enum ActivityType { World, AllyMission, DungeonQuest, RaidBoss, GuildWar }
