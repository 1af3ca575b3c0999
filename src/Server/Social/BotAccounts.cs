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
            realm.Create(id, name).Fill(bot);
            moved++;
        }
        return moved;
    }
}
