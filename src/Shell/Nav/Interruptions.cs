namespace QV;

/// <summary>What may interrupt the player while a screen is shown.</summary>
[Flags]
public enum Interruptions
{
    None = 0,

    /// <summary>Links from outside open their place.</summary>
    Links = 1,

    /// <summary>The game asks for a rating.</summary>
    Prompts = 2,

    /// <summary>New ranks and levels are announced.</summary>
    Promotions = 4,

    /// <summary>Gained experience is shown.</summary>
    XpToasts = 8,

    All = Links | Prompts | Promotions | XpToasts,
}
