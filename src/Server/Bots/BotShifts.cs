using System.Collections.Frozen;

namespace QV.Server;

/// <summary>When bots seem to play. The members of each guild take turns, so that two of them are always online.</summary>
internal sealed class BotShifts
{
    private static readonly long Length = TimeSpan.FromMinutes(45).Ticks;

    /// <summary>The steps in which last activities are counted, so that cards don't change with every request.</summary>
    private static readonly long Step = TimeSpan.FromMinutes(5).Ticks;

    private readonly FrozenDictionary<string, (int Place, int Count)> _turns;

    public BotShifts(Rules rules)
    {
        var guilds = rules.Guilds.ConvertAll(static guild => guild.Members.Keys.ToList());
        var free = rules.Bots.Select(static bot => bot.BasicInfo!.GamerId).Except(guilds.SelectMany(static guild => guild)).ToList();
        _turns = (from members in guilds.Append(free)
                  let present = members.Except(rules.AbsentBots).ToList()
                  from bot in present.Index()
                  select (bot.Item, Turn: (bot.Index, present.Count))).ToFrozenDictionary(static bot => bot.Item, static bot => bot.Turn);
    }

    /// <summary>Returns when the bot was last online.</summary>
    public DateTime LastSeen(string bot, DateTime now)
    {
        if (!_turns.TryGetValue(bot, out var turn)) return now.Date.AddDays(-33);
        var (shift, half) = (now.Ticks / Length, Math.Max(1, turn.Count / 2));
        // Two bots at opposite places have the same shift.
        var shiftsAgo = (shift + turn.Place) % turn.Count % half;
        return shiftsAgo == 0 ? new(now.Ticks - now.Ticks % Step, DateTimeKind.Utc) : new((shift - shiftsAgo + 1) * Length, DateTimeKind.Utc);
    }
}
