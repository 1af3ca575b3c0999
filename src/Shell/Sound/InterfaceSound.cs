namespace QV;

/// <summary>What all screens share, from <c>sounds/ui</c>.</summary>
public enum InterfaceSound
{
    Press,
    /// <summary>Of the one button that leads on.</summary>
    PressBig,
    Back,
    Tab,
    Toggle,
    /// <summary>A window comes.</summary>
    Open,
    /// <summary>And goes.</summary>
    Close,
    Message,
    /// <summary>The player has more than before.</summary>
    Coins,
}
