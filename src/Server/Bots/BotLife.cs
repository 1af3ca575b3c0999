using System.Text.RegularExpressions;
using QV.Config;

namespace QV.Server;

/// <summary>What bots do for players and in guilds. Everything is planned, and happens with a later request.</summary>
internal static class BotLife
{
    private const int Minute = 60, Hour = 60 * Minute, AnswerMin = 20, AnswerMax = 60, ReplyPercent = 67, OwnLinePercent = 40;

    /// <summary>Performs what is due for the player and the player's guild, and plans what bots do again and again.</summary>
    public static void LetBotsAct(this Player player)
    {
        var game = player.Game;
        if (player.FindGuild() is { } guild)
        {
            // The bots of a guild have been talking before the first player joins.
            if (guild.IsOfBots(game)) Ensure<Converse>(guild.Info.GuildId, -5 * Hour, -4 * Hour);
            else
            {
                Ensure<Converse>(guild.Info.GuildId, Minute, 5 * Minute);
                Ensure<ApplyToGuild>(guild.Info.GuildId, Minute, 4 * Minute);
            }
            Ensure<GiveGift>(player.Id, 4 * Minute, 10 * Minute);
            Ensure<AskForFriendship>(player.Id, 10 * Minute, 20 * Minute);
            game.PerformDue(guild.Info.GuildId);
        }
        else if (player.Profile.UnlockedJoinGuild) Ensure<InviteToGuild>(player.Id, AnswerMin, AnswerMax);
        game.PerformDue(player.Id);

        void Ensure<T>(string owner, int earliest, int latest) where T : Act, new()
        {
            if (!game.IsPlanned<T>(owner)) game.Plan<T>(owner, earliest, latest);
        }
    }

    /// <summary>Plans the answer of a bot to something that a player has asked.</summary>
    public static void PlanAnswer<T>(this GameState game, string owner, string bot, string target = "") where T : Act, new()
    {
        if (!game.IsPlanned<T>(owner, bot, target)) game.Plan<T>(owner, AnswerMin, AnswerMax, bot, target);
    }

    /// <summary>Lets a bot of the guild comment on an event after some seconds.</summary>
    /// <param name="occasion">One of <see cref="BotLines"/>.</param>
    /// <param name="values">For the placeholders of the lines, usually a player's name.</param>
    public static void Comment(this Guild guild, GameState game, string occasion, params string[] values)
    {
        if (guild.FindSpeakers(game, 1) is not [var speaker]) return;
        // Lines that were not said for long come first.
        var lines = game.Rules.Talk.Lines[occasion].GroupBy(text => guild.Chat.FindLastIndex(line => line.Text?.Key == text.Key));
        guild.PlanLine(game, speaker, game.Pick([.. lines.MinBy(static group => group.Key)!]), values);
    }

    /// <summary>Lets a bot of the player's guild comment on something that the player has done, unless the chat is busy.</summary>
    public static void TellGuild(this Player player, string occasion)
    {
        if (player.FindGuild() is { } guild && !player.Game.IsPlanned<SayLine>(guild.Info.GuildId)) guild.Comment(player.Game, occasion, player.Name);
    }

    /// <summary>Lets a bot answer a message of a player, two times out of three.</summary>
    public static void LetBotReply(this Guild guild, GameState game, string message)
    {
        if (game.Random.Next(100) >= ReplyPercent || game.IsPlanned<SayLine>(guild.Info.GuildId) || guild.FindSpeakers(game, 1) is not [var speaker]) return;
        if (game.Rules.Talk.Voices.TryGetValue(speaker, out var own) && game.Random.Next(100) < OwnLinePercent)
        {
            guild.PlanLine(game, speaker, game.Pick(own));
            return;
        }
        if (game.PickReply(message) is { } text) guild.PlanLine(game, speaker, text);
    }

    /// <summary>Chooses an answer to a message of a player.</summary>
    public static LocalizedString? PickReply(this GameState game, string message)
    {
        const RegexOptions options = RegexOptions.IgnoreCase | RegexOptions.CultureInvariant | RegexOptions.NonBacktracking;
        return game.Rules.Talk.Replies.Find(reply => Regex.IsMatch(message, reply.Pattern, options)) is { } fitting ? game.Pick(fitting.Texts) : null;
    }

    public static LocalizedString PickLine(this GameState game, string occasion) => game.Pick(game.Rules.Talk.Lines[occasion]);

    /// <summary>Chooses different bots of the guild. There can be fewer than asked for.</summary>
    public static List<string> FindSpeakers(this Guild guild, GameState game, int count)
    {
        var bots = guild.Members.Keys.Where(game.IsActiveBot).ToArray();
        game.Random.Shuffle(bots);
        return [.. bots.Take(count)];
    }

    private static void PlanLine(this Guild guild, GameState game, string speaker, LocalizedString text, params string[] values)
    {
        var plan = game.Plan<SayLine>(guild.Info.GuildId, earliest: 5, latest: 25, speaker);
        (plan.Text, plan.Values) = (text, [.. values]);
    }
}
