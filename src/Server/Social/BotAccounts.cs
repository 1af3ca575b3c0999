namespace QV.Server;

/// <summary>Creates the bots of the content. New ones are added with each release.</summary>
internal static class BotAccounts
{
    /// <returns>The number of created bots.</returns>
    public static int CreateMissing(GameState game)
    {
        var created = 0;
        foreach (var bot in game.Rules.Bots)
        {
            var (id, name) = (bot.BasicInfo!.GamerId, bot.BasicInfo.Display);
            if (game.Find(id) is not null || !game.IsNameFree(name)) continue;
            var player = game.Create(id, name);
            player.Fill(bot);
            // Each hero is somewhere between two levels.
            foreach (var hero in player.Profile.Heroes!.Values) hero.Xp = hero.XpToNextLevel * (hero.Level * 53 % 100) / 100;
            created++;
        }
        return created;
    }
}
