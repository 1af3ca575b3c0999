using QV.Config;
using QV.Profile;
using QV.Protocol.GuildWar;

namespace QV;

/// <summary>A match of the player's guild against another one.</summary>
public sealed class GuildWarMatchDetails(string guildWarMatchId, GuildWarActivity guildWarActivity)
{
    public string GuildWarMatchId => guildWarMatchId;
    public GuildWarActivity GuildWarActivity => guildWarActivity;
    public List<GuildWarPlayerInfo> TheirPlayers { get; private set; } = [];
    public List<GuildWarPlayerInfo> OurPlayers { get; private set; } = [];
    public GuildInfo? TheirGuildInfo { get; private set; }
    public GuildInfo? OurGuildInfo { get; private set; }

    /// <summary>Values that are missing in the response stay unchanged.</summary>
    public void SetWithResponse(GuildWarMatchDetailsResponse response)
    {
        foreach (var player in (response.TheirPlayers ?? []).Concat(response.OurPlayers ?? []))
        {
            foreach (var hero in player.Heroes) hero.Setup(ConfigManager.Data);
            foreach (var relic in player.Relics) relic.Setup(ConfigManager.Data);
        }
        (TheirPlayers, OurPlayers) = (response.TheirPlayers ?? TheirPlayers, response.OurPlayers ?? OurPlayers);
        (TheirGuildInfo, OurGuildInfo) = (response.TheirGuildInfo ?? TheirGuildInfo, response.OurGuildInfo ?? OurGuildInfo);
    }

    public GuildWarPlayerInfo? GetPlayer(string gamerId, GuildWarMatch.Side side) =>
        (side == GuildWarMatch.Side.Theirs ? TheirPlayers : OurPlayers).Find(player => player.SocialBasicInfo.GamerId == gamerId);
}
