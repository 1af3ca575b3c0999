namespace QV.Server;

/// <summary>The occasions on which bots say or write something. The texts are in <see cref="Talk.Lines"/>.</summary>
public static class BotLines
{
    /// <summary>Lines in a guild's chat.</summary>
    public const string NewMember = "newMember", Departure = "departure", RaidBoss = "raidBoss", WarWon = "warWon", WarLost = "warLost", Gift = "gift",
        RareHero = "rareHero";

    /// <summary>In the chat of a match, after an attack. {0} is the defender's name.</summary>
    public const string AttackFailed = "attackFailed", HeroFell = "heroFell", TeamFell = "teamFell";

    /// <summary>In the chat of a match, at certain times.</summary>
    public const string WarBegins = "warBegins", WarHalfTime = "warHalfTime", WarLastHour = "warLastHour";

    /// <summary>In the chat of a match, to a player of the own guild. {0} is the name.</summary>
    public const string Praise = "praise", DefendersAttacked = "defendersAttacked";

    /// <summary>In the chat of a match, between the guilds. Each taunt has the answer of the same number.</summary>
    public const string Taunt = "taunt", TauntAnswer = "tauntAnswer";

    /// <summary>Notes in applications, invitations and answers.</summary>
    public const string Application = "application", Invitation = "invitation", Welcome = "welcome", RankTooLow = "rankTooLow", HouseFull = "houseFull",
        StaysInGuild = "staysInGuild", Shy = "shy";
}
