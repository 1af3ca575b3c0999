namespace QV;

/// <summary>The order of the categories on the developers' page.</summary>
public enum DebugCategoryOrder
{
    Production,
    QuickSetUp,
    Currencies,
    Teams,
    Player,
    Vip,
    TimeAndLanguage,
    TimeTravel,
    Leaderboards,
    RaidBosses,
    HeroesAndGear,
    Inventories,
    Inbox,
    GuildsAndFriends,
    TestBuckets,
    Skins,
    Quests,
    Vaults,
    Hud,
    Popups,
    Scenes,
    Ads,
    Misc,
    OriginatingStore,
    Memory,
    GuildWar,
    Latency,
    Errors,
}
