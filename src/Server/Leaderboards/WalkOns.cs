using System.Globalization;
using QV.Profile;

namespace QV.Server;

/// <summary>
/// Made-up players who appear only on leaderboards, beside the bots. Each borrows heroes and rank from a bot. They are
/// not stored.
/// </summary>
internal sealed class WalkOns(GameState game)
{
    private const string Prefix = "walk_on_";

    /// <summary>The number of walk-ons for each bot.</summary>
    private const int PerBot = 12;

    private WalkOnNames Names => game.Rules.WalkOns;

    /// <summary>Returns bots and walk-ons for a league in a fixed order, which differs in each season. Bots come first.</summary>
    /// <param name="tier">The place of the league, from the lowest. Players of low ranks are in low leagues.</param>
    public IEnumerable<string> Find(int tier, int tiers, long season)
    {
        var bots = game.Content.BotsByRank;
        var (from, to) = (bots.Length * tier / tiers, bots.Length * (tier + 1) / tiers);
        var cast = bots[from..to];
        return cast.Select(bot => game.Rules.Bots[bot].BasicInfo!.GamerId).OrderBy(id => StableHash.Fraction(id, season + 1))
            .Concat(cast.SelectMany(bot => Enumerable.Range(0, PerBot).Select(turn => $"{Prefix}{bot + turn * bots.Length}"))
                .OrderBy(id => StableHash.Fraction(id, season + 1)));
    }

    /// <summary>Returns a bot's or a walk-on's card; null for other ids.</summary>
    public SocialBasicInfo? FindCard(string id)
    {
        if (FindModel(id) is not { } model) return game.IsBot(id) ? game.FindCard(id) : null;
        if (game.FindCard(model.Bot)?.Clone() is not { } card) return null;
        card.GamerId = id;
        card.Display = model.Name;
        card.GuildBasicInfo = null;
        card.InvitationType = InvitationType.Block;
        return card;
    }

    /// <summary>Returns a player, or the bot whose heroes a walk-on has.</summary>
    public Player? FindPlayer(string id) => game.Find(FindModel(id)?.Bot ?? id);

    /// <summary>Returns the name of a walk-on, and the bot whose heroes it has. Null for other ids.</summary>
    public (string Bot, string Name)? FindModel(string id)
    {
        var bots = game.Rules.Bots;
        if (!id.StartsWith(Prefix, StringComparison.Ordinal)
            || !int.TryParse(id.AsSpan(Prefix.Length), NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            || number >= PerBot * bots.Count) return null;
        var (first, last) = (Names.First.Count, Names.Last.Count);
        // No two have the same name while there are as many names as walk-ons.
        return (bots[number % bots.Count].BasicInfo!.GamerId, $"{Names.First[number % first]} {Names.Last[(number / first + 5 * number) % last]}");
    }

    /// <summary>Returns what a battle pays that fits the rank of a bot, walk-on or made-up guild.</summary>
    public long PointsPerBattle(string id)
    {
        var bot = FindModel(id)?.Bot ?? id;
        if (!game.IsBot(bot)) return BattlePoints.For(cost: 5, level: 30);
        var level = game.Rules.Bots[game.IndexOfBot(bot)].Heroes!.Values.Max(static hero => hero.Level) + 1;
        return BattlePoints.For(3 + level / 15, level);
    }
}
