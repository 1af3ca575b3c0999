namespace QV;

/// <summary>Whose balance of a currency a template shows.</summary>
public enum CurrencyType
{
    /// <summary>The player's own.</summary>
    Default,

    /// <summary>That of the player's guild. 0 without one.</summary>
    Guild,

    /// <summary>The balance that all players share.</summary>
    Global,
}
