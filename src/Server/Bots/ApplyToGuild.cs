using QV.Config;

namespace QV.Server;

/// <summary>A bot wants to join the guild of a player. Bots leave places for real players.</summary>
public sealed class ApplyToGuild : Act
{
    private const int Minute = 60, MaxWaiting = 3, MaxMembers = 9, FewMembers = 4;

    public override string Kind => "application";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.FindShared<Guild>(owner) is not { } guild) return;
        var isNew = guild.Members.Count < FewMembers;
        game.Plan<ApplyToGuild>(owner, isNew ? Minute : 20 * Minute, isNew ? 4 * Minute : 60 * Minute);
        if (guild.Info.JoinType == GuildJoinType.InviteOnly || guild.Members.Count >= MaxMembers || guild.Applications.Keys.Count(game.IsBot) >= MaxWaiting
            || guild.IsFull(game) || !guild.TakesApplications()) return;
        var candidates = game.Rules.Bots.Select(static bot => bot.BasicInfo!.GamerId)
            .Where(id => game.WouldMove(id) && !guild.Members.ContainsKey(id) && !guild.Applications.ContainsKey(id)).ToList();
        if (candidates.Count == 0 || game.Find(game.Pick(candidates)) is not { } bot) return;
        game.Touch(bot.Id, game.Now);
        if (guild.Info.JoinType == GuildJoinType.AutoJoin) guild.Welcome(bot);
        else guild.Apply(bot, "", game.PickLine(BotLines.Application));
    }
}
