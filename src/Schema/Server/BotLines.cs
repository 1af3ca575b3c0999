namespace QV.Server;

/// <summary>The occasions on which bots say or write something. The texts are in <see cref="Talk.Lines"/>.</summary>
public static class BotLines
{
    /// <summary>Lines in a guild's chat.</summary>
    public const string NewMember = "newMember", Departure = "departure", RaidBoss = "raidBoss", Gift = "gift", RareHero = "rareHero";

    /// <summary>Notes in applications, invitations and answers.</summary>
    public const string Application = "application", Invitation = "invitation", Welcome = "welcome", RankTooLow = "rankTooLow", HouseFull = "houseFull",
        StaysInGuild = "staysInGuild", Shy = "shy";
}
