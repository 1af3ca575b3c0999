namespace QV;

/// <summary>What may interrupt the player on a screen.</summary>
[Flags]
public enum Interruptions
{
    None = 0,

    /// <summary>External links open their screen.</summary>
    Links = 1,

    /// <summary>The game asks for a rating.</summary>
    Prompts = 2,

    /// <summary>New ranks and levels are announced.</summary>
    Promotions = 4,

    /// <summary>Gained experience is shown.</summary>
    XpToasts = 8,

    /// <summary>Crates, calendars and quests show what they pay.</summary>
    Rewards = 16,

    All = Links | Prompts | Promotions | XpToasts | Rewards,
}
