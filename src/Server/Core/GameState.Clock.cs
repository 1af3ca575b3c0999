using QV.Wire;
using static QV.Server.ServerClock;

namespace QV.Server;

public sealed partial class GameState
{
    /// <summary>
    /// Corrects times that were stored while the machine's clock was ahead. Otherwise a raid boss would stay until the clock gets there again,
    /// and chats would drop new messages in place of those.
    /// </summary>
    private void CorrectClock(Record record)
    {
        switch (record)
        {
            case Guild guild:
                CorrectClock(guild.Chat);
                break;
            case SharedGuildWar match:
                CorrectClock(match.Chat);
                break;
            case SharedRaidBoss { Boss: { ConfigRaidBoss: { } config } boss } when boss.SpawnTime.ToDateTime() > Now + LargestLag:
                boss.SpawnTime = Earlier(boss.SpawnTime, Now);
                boss.EscapeTime = Earlier(boss.EscapeTime, Now.AddSeconds(config.LifespanSeconds));
                break;
        }
    }

    private void CorrectClock(List<ChatLine> chat)
    {
        foreach (var line in chat) line.Time = Earlier(line.Time, Now);
    }
}
