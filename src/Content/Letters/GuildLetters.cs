namespace QV.Content;

/// <summary>What guilds and their members send.</summary>
public sealed class GuildLetters : LetterChapter
{
    public override void Write()
    {
        Letter("guild-gift", "", "A present from {0}", "{1}. Your name is on it, and a little glue.");
        Letter("guild-kicked", "The stage door", "{0}, without you",
            "They have taken your name off the door. The nail is still there. There are other troupes, and some have better biscuits.");
        Letter("guild-dismissal", "", "{0}", "{1}");
        Letter("guild-accepted", "The stage door", "A place in {0}", "Your name is on the door already. It is spelled correctly, which is a good sign.");
        Letter("guild-refused", "The stage door", "No room in {0}",
            "They have read what you wrote, and then they have counted the chairs. Try another troupe. We would have taken you.");

        // With what somebody has written: {1} is the writer, {2} the text.
        Letter("guild-kicked-note", "", "{0}, without you", "{2}\n\n– {1}");
        Letter("guild-accepted-note", "", "A place in {0}", "{2}\n\n– {1}");
        Letter("guild-refused-note", "", "No room in {0}", "{2}\n\n– {1}");
        Letter("guild-invitation-accepted-note", "", "{1} joins {0}", "{2}\n\n– {1}");
        Letter("friend-declined", "", "{0} says no", "{1}\n\n– {0}");
        Letter("guild-invitation-declined-note", "", "{1} stays outside", "{2}\n\n– {1}");
    }
}
