namespace QV.Server;

/// <summary>The occasions in guild wars on which bots say something, like <see cref="BotLines"/>. Only releases with guild wars need texts for them.</summary>
public static class GuildWarLines
{
    /// <summary>Lines in a guild's chat.</summary>
    public const string WarWon = "warWon", WarLost = "warLost";

    /// <summary>In the chat of a match, after an attack. {0} is the defender's name.</summary>
    public const string AttackFailed = "attackFailed", HeroFell = "heroFell", TeamFell = "teamFell";

    /// <summary>In the chat of a match, at certain times.</summary>
    public const string WarBegins = "warBegins", WarHalfTime = "warHalfTime", WarLastHour = "warLastHour";

    /// <summary>In the chat of a match, to a player of the own guild. {0} is the name.</summary>
    public const string Praise = "praise", DefendersAttacked = "defendersAttacked";

    /// <summary>In the chat of a match, between the guilds. Each taunt has the answer of the same number.</summary>
    public const string Taunt = "taunt", TauntAnswer = "tauntAnswer";
}
