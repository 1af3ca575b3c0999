using QV.Config;

namespace QV;

/// <summary>A match of the player's guild against another one.</summary>
public sealed class GuildWarMatchDetails(string guildWarMatchId, GuildWarActivity guildWarActivity)
{
    public string GuildWarMatchId => guildWarMatchId;
    public GuildWarActivity GuildWarActivity => guildWarActivity;
}
