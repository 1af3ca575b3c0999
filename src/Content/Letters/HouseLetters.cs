using QV.Config;
using QV.Profile;
using static QV.Content.Gates;

namespace QV.Content;

/// <summary>
/// What people of the house write to players. Each letter comes once. The first three have no condition, so that they
/// come in the first half hour.
/// </summary>
public sealed class HouseLetters : LetterChapter
{
    // Letters that players have already received name the dragon's button "to_map".
    private const string ToHeroes = "to_heroes", ToDragon = "to_map", ToMasquerade = "to_masquerade", ToSettings = "to_settings";

    private static readonly Gate2 AtOnce = new() { NoOp = new() };

    public override void Write()
    {
        Layout(ToHeroes, "FOLLOW HER", "HeroBook");
        Layout(ToDragon, "SHOW ME", $"RaidBossList/{Places.PaperDragon}");
        Layout(ToMasquerade, "SHOW ME", $"Leaderboard/{Leaderboards.Masquerade}");
        Layout(ToSettings, "PULL IT", "Settings");

        House("from_marlow", AtOnce, "Marlow, who minds the curtain", "It got stuck again",
            "You didn't laugh. I noticed.\n\nPlease take this. It was in the curtain.", Currency(Currencies.Gems, 20), Currency(Currencies.Stamina, 10));
        House("from_the_guests", AtOnce, "The first row", "We have lost our purses",
            "That is how hard we laughed. Keep what you find under the seats. The buttons are ours.", Currency(Currencies.Gold, 2000), Gift("bouquet", 1));
        House("from_wardrobe", AtOnce, "Wilma, third floor, mind the needles", "Somebody lives in each of them",
            "I have counted the costumes. Then one of them sneezed.\n\nCome up and meet them. I go first, you bring the lantern.").LayoutId = ToHeroes;

        House("from_pip", After(FirstWeek.Rehearsed), "Pip Moonmoth (he has left already)", "…",
            "…\n\nHe stood behind your door for an hour. Then he pushed this under it.", Currency(Currencies.Gems, 15));
        House("from_the_queen", After("moth_queen"), "The Moth Queen", "Keep the mask",
            "I have others. I have so many others.\n\nThe moon was dry, by the way.", Currency(Currencies.Masks, 60));
        House("from_the_prompter", FromRank(4), "The prompter, below your feet", "You are very loud",
            "I like it. But if you ever want to hear yourself think, there is a lever here. It says MUSIC.\n\n"
            + "Please don't touch the one beside it. It says TRAPDOOR.").LayoutId = ToSettings;
        House("from_the_dragon", All(FromRank(5), During(Festivals.Matinee)), "The paper dragon's hind legs", "We have ironed him",
            "He is furious, and has no creases. The matinee is on.\n\n"
            + "Could you stand where he can see you? He dances better when he hates somebody.").LayoutId = ToDragon;
        House("from_grandroot", FromRank(6), "Old Grandroot", "Please play softly",
            "Somebody in the village on my back is learning the trumpet. They have collected money, so that he learns it somewhere else.\n\n"
            + "He said your name. I am sorry. Take the money.",
            Currency(Currencies.Gold, 4000));
        House("from_quill", FromRank(8), "Corvin Quill", "Bad news", "I have looked everywhere, and there is none.\n\nI hardly know how to end this letter.");
        House("from_the_cloakroom", All(FromRank(9), During(Festivals.Masquerade)), "The cloakroom", "Number forty-one",
            "Somebody has handed in your face. It is smiling.\n\n"
            + "You can have it back at the Masquerade. Bring the ticket, and another face for the way.").LayoutId = ToMasquerade;
        House("from_pennywhistle", FromRank(11), "Sir Pennywhistle, very small, behind the large shield", "I have guarded it",
            "Three nights. Nobody came. I did not sit down, and I did not look inside.\n\nIt is soup. I looked inside.", Currency(Currencies.Stamina, 40));
        House("from_mallow", new() { OwnedHero = new(["r2_water_warden"]) }, "Captain Mallow", "Inspection of the stage",
            "Loose nails: three. Painted waves: forty. Wet ones: none.\n\nI have served on worse ships. I shall stay.");
    }

    /// <summary>Adds a letter that developers can also send from their page.</summary>
    private Server.Letter House(string id, Gate2 condition, string sender, string title, string text, params Reward[] presents)
    {
        (Data.DebugInboxGifts ??= [])[id] = new(id, title, Data.DebugInboxGifts.Count);
        var letter = Letter(id, sender, title, text, presents);
        letter.Condition = condition;
        return letter;
    }

    /// <summary>Defines a button that leads from a letter to a place.</summary>
    private void Layout(string id, string button, string place) =>
        (Data.InboxMessageLayouts ??= [])[id] = new(id, AssetOf("templates/inbox/locationButton"), Text(button), place, showCloseButton: true);
}
