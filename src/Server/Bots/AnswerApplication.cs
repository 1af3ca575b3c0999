namespace QV.Server;

/// <summary>A bot that leads a guild answers the application of a player, who is the owner of the act. The target is the guild.</summary>
public sealed class AnswerApplication : Act
{
    /// <summary>A guild that is almost full keeps its last place for players of this rank.</summary>
    private const int RankForLastPlace = 10;

    public override string Kind => "applicationAnswer";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.Find(owner) is not { } player || game.FindShared<Guild>(plan.Target ?? "") is not { } guild || !guild.Applications.ContainsKey(owner)
            || guild.FindBotOfficer(game) is not { } officer) return;
        game.Touch(officer, game.Now);
        var name = game.FindCard(officer)!.Display;
        var isLastPlace = guild.Members.Count == game.Config.GuildSettings.MaxMemberCount - 1;
        if (guild.IsFull(game)) Refuse(BotLines.HouseFull);
        else if (isLastPlace && player.Stats.Level + 1 < RankForLastPlace) Refuse(BotLines.RankTooLow);
        else if (!player.CanJoinGuild(guild.Info.GuildId)) guild.RemoveApplication(owner, game);
        else
        {
            guild.Welcome(player);
            player.SendLetter(LetterIds.GuildAcceptedNote, guild.Info.Display, name, game.PickLine(BotLines.Welcome));
        }

        void Refuse(string reason)
        {
            guild.RemoveApplication(owner, game);
            player.SendLetter(LetterIds.GuildRefusedNote, guild.Info.Display, name, game.PickLine(reason));
        }
    }
}
