using QV.Profile;

namespace QV.Content;

/// <summary>What people of the house write to players.</summary>
public sealed class HouseLetters : LetterChapter
{
    public override void Write()
    {
        House("from_marlow", "Marlow, who minds the curtain", "It got stuck again", "You didn't laugh. I noticed.\n\nPlease take this. I found it in the curtain.", Currency(Currencies.Gems, 20), Currency(Currencies.Stamina, 10));
        House("from_the_guests", "The first row", "We have lost our purses", "That is how much we have laughed. Keep what you find under the seats. The buttons are ours.", Currency(Currencies.Gold, 2000), Gift("bouquet", 1));
    }

    /// <summary>Adds a letter that developers can send from their page, too.</summary>
    private void House(string id, string sender, string title, string text, params Reward[] presents)
    {
        Letter(id, sender, title, text, presents);
        (Data.DebugInboxGifts ??= [])[id] = new(id, title, Data.DebugInboxGifts.Count);
    }
}
