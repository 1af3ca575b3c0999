namespace QV;

/// <summary>The kinds of activities on the map. Analytics use the names, so don't change them.</summary>
public enum ActivityType { World, AllyMission, DungeonQuest, RaidBoss, GuildWar }
