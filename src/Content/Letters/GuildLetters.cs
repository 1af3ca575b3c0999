using QV.Server;

namespace QV.Content;

/// <summary>What guilds and their members send.</summary>
public sealed class GuildLetters : LetterChapter
{
    public override void Write()
    {
        Letter(LetterIds.GuildGift, "", "A present from {0}", "{1}. Your name is on it, and a little glue.");
        Letter(LetterIds.GuildKicked, "The stage door", "{0}, without you",
            "They have taken your name off the door. The nail is still there. There are other troupes, and some have better biscuits.");
        Letter(LetterIds.GuildDismissal, "", "{0}", "{1}");
        Letter(LetterIds.GuildAccepted, "The stage door", "A place in {0}", "Your name is on the door already. It is spelled correctly, which is a good sign.");
        Letter(LetterIds.GuildRefused, "The stage door", "No room in {0}",
            "They have read what you wrote, and then they have counted the chairs. Try another troupe. We would have taken you.");

        // With what somebody has written: {1} is the writer, {2} the text.
        Letter(LetterIds.GuildKickedNote, "", "{0}, without you", "{2}\n\n– {1}");
        Letter(LetterIds.GuildAcceptedNote, "", "A place in {0}", "{2}\n\n– {1}");
        Letter(LetterIds.GuildRefusedNote, "", "No room in {0}", "{2}\n\n– {1}");
        Letter(LetterIds.InvitationAcceptedNote, "", "{1} joins {0}", "{2}\n\n– {1}");
        Letter(LetterIds.FriendDeclined, "", "{0} says no", "{1}\n\n– {0}");
        Letter(LetterIds.InvitationDeclinedNote, "", "{1} stays outside", "{2}\n\n– {1}");
    }
}
