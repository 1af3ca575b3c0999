namespace QV.Content;

/// <summary>
/// The other bots. Each has a name and a motto; the rest follows from the place in the list. They fill the levels that the
/// bots of <see cref="Bots"/> leave free, so that players of every level find helpers.
/// </summary>
public sealed class Extras : BotChapter
{
    private const int HighestLevel = 63;

    /// <summary>New players have only the lowest levels to choose from, so there are more of them.</summary>
    private static readonly int[] MoreBeginners = [2, 3];

    private static readonly string[] Places =
    [
        Locations.CheapSeats, Locations.OrchestraPit, Locations.FlyLoft, Locations.Wardrobe, Locations.TicketBooth, Locations.Trapdoor,
        Locations.LampRoom, Locations.StageDoor, Locations.PromptBox, Locations.RainMachine, Locations.PropRoom, Locations.RoyalBox,
    ];

    private static readonly (string Name, string Motto)[] All =
    [
        ("Agatha Crumb", "I only came in because of the rain."), ("Barnaby Ruff", "I have been a tree in eleven plays."),
        ("Cordelia Spool", "Please mind my ladder."),
        ("Dorothea Pin", "I collect buttons, and compliments."), ("Eustace Bellows", "I was the back half of the horse."),
        ("Fenella Sequin", "My other cape is a curtain."),
        ("Gideon Tassel", "Ask me about the trapdoor."), ("Hester Puddle", "Left shoe missing. I offer the right one."),
        ("Ignatius Drum", "Never trust a quiet drummer."),
        ("Josephine Veil", "I know how the play ends. I won't tell."), ("Kit Sawdust", "I fall gracefully. Getting up takes longer."),
        ("Lavinia Bow", "Three encores, no regrets."),
        ("Mortimer Hinge", "I am the creak in the second act."), ("Nell Pepper", "Will duel for cake."), ("Orlando Twine", "I know every knot but one."),
        ("Philippa Gong", "The bell is mine. The noise is yours."), ("Quentin Mop", "I applaud the furniture."),
        ("Rosalind Thaw", "I water the paper flowers."),
        ("Silas Trumpet", "I sing in the bath. Sorry."), ("Tabitha Ladder", "Afraid of heights. I work in the loft."),
        ("Ulric Button", "Small part, big shoes."),
        ("Verity Plank", "I forgot my line, so I wrote this."), ("Winifred Glue", "I keep a spare moustache."),
        ("Xenia Feather", "I once met a swan. We don't talk."),
        ("Yorick Lamp", "Yes, the nose is real."), ("Zelda Velvet", "My hat is insured."), ("Ambrose Fig", "I bring the biscuits, you bring the plan."),
        ("Beatrix Stilt", "The air is better up here."), ("Caspar Whistle", "I have a whistle, and I'm not afraid to use it."),
        ("Delphine Fan", "Do not feed me after the interval."),
        ("Emeric Cork", "Retired pirate. Mostly."), ("Flora Kettle", "Powered by toast."), ("Gustav Pulley", "I pull the clouds. Ask me for sunshine."),
        ("Hyacinth Rope", "My cat plays better than I do."), ("Iris Curtain", "One more mission, then bed."),
        ("Jasper Thimble", "Good with swords, better with soup."),
        ("Kasimir Boot", "Ask twice. I was asleep."), ("Lottie Marble", "I can hold my breath for a whole act."),
        ("Magnus Parasol", "Loud shirt, quiet heart."),
        ("Nadia Ribbon", "I paint the moons. All of them."), ("Otto Biscuit", "Looking for my glasses. They are on my nose."),
        ("Pearl Harlequin", "Half dragon, on my costume's side."),
        ("Rufus Candle", "I burn at one end only."), ("Sybil Echo", "I said that first. First."), ("Theodor Wig", "I fold the thunder after the show."),
    ];

    public static IEnumerable<string> Ids => All.Select(static bot => IdOf(bot.Name));

    public override void Revise()
    {
        var taken = Rules.Bots.Select(static bot => bot.Heroes![bot.LeaderHeroId!].Level + 1).ToHashSet();
        var levels = Enumerable.Range(1, HighestLevel).Where(level => !taken.Contains(level)).Concat(MoreBeginners).Order().ToList();
        // Neighbours in the list differ in level, so that they don't all end up in the same guild.
        foreach (var (index, (name, motto)) in All.Index())
            Bot(IdOf(name), name, motto, Places[index % Places.Length], levels[index * 7 % All.Length], LeaderFor(index, levels[index * 7 % All.Length]));
    }

    private static string IdOf(string name) => $"bot_{name.Split(' ')[0].ToLowerInvariant()}";

    private static string LeaderFor(int index, int level)
    {
        var heroes = level < RareHeroLevel ? CommonHeroes : AllHeroes;
        return heroes[index % heroes.Length];
    }
}
