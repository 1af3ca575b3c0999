using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>
/// Returns players who are neither friends nor guild mates, and whose leader can help in missions. Real players who were
/// active lately come first.
/// </summary>
public sealed class FetchStrangers : Handler<FetchStrangersRequest, FetchStrangersResponse>, IQuery
{
    private const int MinStrangers = 6, MaxStrangers = 9, MaxRealPlayers = 5, RankDifference = 6;

    private static readonly TimeSpan Lately = TimeSpan.FromDays(2);

    public override FetchStrangersResponse Handle(FetchStrangersRequest request, Player player)
    {
        var (game, rank) = (player.Game, player.Stats.Level);
        // A leader who is much stronger than the team would win early missions alone.
        var highest = game.Rules.HelperLevelLead + player.Heroes.Values.Select(static hero => hero.Level).DefaultIfEmpty(0).Max();
        var strangers = game.FindActivePlayers(rank - RankDifference, rank + RankDifference, game.Now - Lately, MaxStrangers * 4)
            .Where(IsStranger).Select(game.FindCard).OfType<SocialBasicInfo>().Where(card => card.LeaderLevel <= highest).Take(MaxRealPlayers).ToList();
        var bots = game.Rules.Bots.Select(static bot => (Id: bot.BasicInfo!.GamerId, bot.Heroes![bot.LeaderHeroId!].Level))
            .Where(bot => game.IsActiveBot(bot.Id)).ToList();
        // Friends rest after a mission, but somebody has to be there to help at once.
        if (bots.Exists(bot => IsStranger(bot.Id))) bots.RemoveAll(bot => !IsStranger(bot.Id));
        var free = MaxStrangers - strangers.Count;
        var fitting = bots.Where(bot => bot.Level <= highest).OrderByDescending(static bot => bot.Level).Take(free).ToList();
        // New players need some choice, too.
        if (strangers.Count + fitting.Count < MinStrangers) fitting = [.. bots.OrderBy(static bot => bot.Level).Take(MinStrangers - strangers.Count)];
        return new([.. strangers, .. fitting.Select(bot => game.FindCard(bot.Id)!)]);

        bool IsStranger(string id) => id != player.Id && !player.IsFriendOrGuildMate(id);
    }
}
