namespace QV;

/// <summary>The ids of music that belongs to certain screens. If the configuration lacks one, the general music plays instead.</summary>
public static class MusicTrack
{
    /// <summary>Plays once after the game has started.</summary>
    public const string Title = "title";

    public const string Map = "map", Shop = "shop", Guild = "guild";

    /// <summary>Plays while a pack with several cards is opened, until its best card appears.</summary>
    public const string RevealLoop = "reveal_loop";

    /// <summary>Plays with the best card of a pack.</summary>
    public const string Reveal = "reveal";

    // These follow the short music of a victory or a defeat.

    public const string VictoryLoop = "victory_loop", DefeatLoop = "defeat_loop";
}
