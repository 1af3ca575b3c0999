namespace QV.Content;

/// <summary>
/// The letters after a season of a leaderboard. {0} is the place, {1} the number of entrants, {2} the points, {3} the
/// leaderboard, and {4} what happens next.
/// </summary>
public sealed class SeasonLetters : LetterChapter
{
    private const string Marlow = "Marlow, who minds the curtain";

    /// <summary>The number stays on the line of its word.</summary>
    private const string PlaceTitle = "{3}: place\u00a0{0}";

    public override void Write()
    {
        Letter("season-first", "The Moth Queen", "{3}: first place", "{2:N0} bows, and {1} masks in the room. Not one of them was looking at me.\n\n{4}");
        Letter("season-good", Marlow, PlaceTitle, "Place {0} of {1}, with {2:N0} bows. The lamp followed you all by itself.\n\n{4}");
        Letter("season-fair", Marlow, PlaceTitle, "Place {0} of {1}, with {2:N0} bows. I clapped. You may have heard it.\n\n{4}");
        Letter("season-last", Marlow, PlaceTitle,
            "Place {0} of {1}, with {2:N0} bows. Somebody has to know the lines when the others forget them.\n\n{4}");
        Letter("rush-first", "The kitchen", "{3}: first place", "{2:N0} bows before the soup was cold. The hat is yours. Please wash it.");
        Letter("rush-other", "The kitchen", PlaceTitle, "Place {0} of {1}, with {2:N0} bows. The next interval is in a few minutes. So is the soup.");
        Letter("ball-first", "The Moth Queen", "{3}: first dance", "{2:N0} steps, and my feet are untouched. Come again. Bring the same shoes.\n\n{4}");
        Letter("ball-other", "The Moth Queen", PlaceTitle, "Place {0} of {1}, with {2:N0} steps. I have counted them. I count everything.\n\n{4}");
        Letter("troupe-first", "The stage door", "{3}: first place", "Your guild has {2:N0} bows, and all {1} troupes talk about it.\n\n{4}");
        Letter("troupe-other", "The stage door", PlaceTitle, "Place {0} of {1} for your guild, with {2:N0} bows. The cart has held. Mostly.\n\n{4}");
        Letter("war-first", "The jury, still hoarse", "{3}: first place",
            "{2:N0} trophies, and only one of them is dented. The shelf in your guild's hall will need a stronger nail.\n\n{4}");
        Letter("war-other", "The jury, still hoarse", PlaceTitle,
            "Place {0} of {1}. The costumes have been counted, and so have the bruises. Please return the borrowed trumpets.\n\n{4}");
    }
}
