namespace QV.Server;

/// <summary>Creates the bots of the content. New ones are added with each release.</summary>
internal static class BotAccounts
{
    public static int CreateMissing(GameState game)
    {
        var moved = 0;
        foreach (var bot in game.Rules.Bots)
        {
            var (id, name) = (bot.BasicInfo!.GamerId, bot.BasicInfo.Display);
            if (game.Find(id) is not null || !game.IsNameFree(name)) continue;
            game.Create(id, name).Fill(bot);
            moved++;
        }
        return moved;
    }
}
