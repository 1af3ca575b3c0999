namespace QV.Profile;

/// <summary>Whether a player can buy a hero back.</summary>
public enum HeroBuyback
{
    /// <summary>The player never owned the hero, or it is not for sale.</summary>
    NotPossible,

    /// <summary>The player owns the hero, or another form of it.</summary>
    NotAvailable,

    Available,
}
