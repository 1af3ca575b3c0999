namespace QV.Server;

/// <summary>A bot answers an invitation into a player's guild, which owns the act. The target is the player who has invited it.</summary>
public sealed class AnswerGuildInvitation : Act
{
    public override string Kind => "guildInvitationAnswer";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        // A release may have removed the bot meanwhile.
        if (game.FindShared<Guild>(owner) is not { } guild || plan.Actor is not { } id || guild.Members.ContainsKey(id) || !game.IsBot(id)
            || game.Find(id) is not { } bot) return;
        game.Touch(id, game.Now);
        if (game.WouldMove(id) && !guild.IsFull(game)) guild.Welcome(bot);
        else game.Find(plan.Target ?? "")?.SendLetter(LetterIds.InvitationDeclinedNote, guild.Info.Display, bot.Name, game.PickLine(BotLines.StaysInGuild));
    }
}
