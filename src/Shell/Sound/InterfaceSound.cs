namespace QV;

/// <summary>The sounds that all screens share, from <c>sounds/ui</c>.</summary>
public enum InterfaceSound
{
    Press,
    /// <summary>The main button of a screen.</summary>
    PressBig,
    Back,
    Tab,
    Toggle,
    /// <summary>A window opens.</summary>
    Open,
    /// <summary>A window closes.</summary>
    Close,
    Message,
    /// <summary>The player receives currency.</summary>
    Coins,
    /// <summary>The player receives something else, or wins a friend.</summary>
    Reward,
}
