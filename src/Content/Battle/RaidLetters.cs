using QV.Server;

namespace QV.Content;

/// <summary>What players get who haven't claimed the rewards for a raid boss in time. {0} is the boss.</summary>
public sealed class RaidLetters : LetterChapter
{
    public override void Write() => Letter(LetterIds.RaidRewards, "The lost property office", "{0}: your share",
        "The chest stood on the stage for a week. Everybody walked around it, very politely.\n\nThen somebody read the lid. It is yours.");
}
