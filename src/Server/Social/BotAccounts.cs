namespace QV.Server;

/// <summary>Creates the bots of the content. New ones are added with each release.</summary>
internal static class BotAccounts
{
    public static int CreateMissing(Realm realm)
    {
        var moved = 0;
        foreach (var bot in realm.Rules.Bots)
        {
            var (id, name) = (bot.BasicInfo!.GamerId, bot.BasicInfo.Display);
            if (realm.Find(id) is not null || !realm.IsNameFree(name)) continue;
            var player = realm.Create(id, name);
            player.Fill(bot);
            // Each hero is somewhere between two levels.
            foreach (var hero in player.Profile.Heroes!.Values) hero.Xp = hero.XpToNextLevel * (hero.Level * 53 % 100) / 100;
            moved++;
        }
        return moved;
    }
}
