using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Bonus draws for the experience of a large power-up. Only the best draw counts.</summary>
internal static class FortunesFavor
{
    /// <summary>The number of materials from which a power-up counts as large.</summary>
    public const int MinMaterials = 8;

    private const int MaxDraws = 5, GemsPerDraw = 10;

    /// <summary>The possible bonuses in percent, with their weights.</summary>
    private static readonly (int Bonus, int Weight)[] Bonuses = [(0, 30), (10, 30), (25, 22), (50, 13), (100, 5)];

    /// <summary>Whether a bonus has an effect. Heroes at their top level gain no experience.</summary>
    public static bool CanGrow(Hero hero) => hero.Level < hero.ConfigHero?.LevelMax;

    /// <summary>Starts the draws for a power-up, and makes the first one.</summary>
    public static FortunesFavorSpin Begin(Player player, Hero hero, long experience)
    {
        player.Notes.Fortune = new($"{Guid.NewGuid():N}", hero.HeroId, experience, best: 0, draws: 0, hadFreeDraw: false);
        return Draw(player);
    }

    public static FortunesFavorSpin Draw(Player player)
    {
        var fortune = player.Notes.Fortune!;
        var last = player.Game.PickWeighted([.. Bonuses.Index()], static bonus => bonus.Item.Weight).Index;
        if (last > fortune.Best && player.Heroes.TryGetValue(fortune.HeroId, out var hero))
        {
            var more = fortune.Experience * (Bonuses[last].Bonus - Bonuses[fortune.Best].Bonus) / 100;
            (hero.Xp, hero.Level) = hero.CalculateNextLevelAndXp((int)Math.Min(more, int.MaxValue - hero.Xp));
            fortune.Best = last;
        }
        fortune.Draws++;
        return Describe(player, fortune, last);
    }

    /// <summary>Returns the state of the draws, with the conditions for the next one.</summary>
    /// <param name="last">The latest draw, as an index into the bonuses.</param>
    public static FortunesFavorSpin Describe(Player player, Fortune fortune, int last)
    {
        var hasMore = fortune.Draws < MaxDraws && fortune.Best < Bonuses.Length - 1 && player.Heroes.TryGetValue(fortune.HeroId, out var hero) && CanGrow(hero);
        var spin = new FortunesFavorSpin(fortune.SpinId, fortune.HeroId, [.. Bonuses.Select(static bonus => bonus.Bonus)], last, fortune.Best,
            hasMore, fortune.Draws, FortunesFavorSpinType.Fusion, hasMore ? ServerTexts.DrawAgain.Value! : "", hasMore && !fortune.HadFreeDraw);
        if (hasMore) (spin.NextSpinCurrencyId, spin.NextSpinCurrencyAmount) = (player.Game.Config.Settings.HardCurrencyId, fortune.Draws * GemsPerDraw);
        return spin;
    }
}
