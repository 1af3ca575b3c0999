using QV.Config;

namespace QV.Profile;

public partial class SocialBasicInfo
{
    private Hero? _profileHero;

    /// <summary>The name with the guild's tag: "[OWLS] Marigold".</summary>
    public string DisplayWithTag => InGuild && GuildBasicInfo!.DisplayTag.Length > 0 ? $"[{GuildBasicInfo.DisplayTag}] {Display}" : Display;

    public bool InGuild => GuildBasicInfo is { } guild && guild.GuildId != ProfileConstants.NoGuild;

    /// <summary>The player's rank as it is shown.</summary>
    public string LevelDisplay(Data data) => data.PlayerLevelCurveAt(Level).Display;

    /// <summary>Returns the player's leader, who can be borrowed as a helper. Always returns the same instance.</summary>
    public Hero GetProfileHero(Data data)
    {
        if (_profileHero is not null) return _profileHero;
        _profileHero = Hero.TempHero(data, LeaderConfigHeroId, LeaderXp, LeaderLevel, LeaderAwakeningLevel, LeaderSkinId);
        _profileHero.Owner = this;
        return _profileHero;
    }

    public bool InSameGuild(Player? player) => InGuild && player is { InGuild: true } && player.GuildInfo?.GuildId == GuildBasicInfo!.GuildId;

    public SocialBasicInfo Clone()
    {
        var copy = new SocialBasicInfo(GamerId, Display, LastActivity, Xp, Level, LeaderXp, LeaderLevel, LeaderConfigHeroId, LeaderAwakeningLevel)
        {
            LeaderSkinId = LeaderSkinId, InvitationType = InvitationType,
        };
        if (GuildBasicInfo is { } guild)
        {
            copy.GuildBasicInfo =
                new(guild.GuildId, guild.JoinTime, guild.Display, guild.DisplayTag, guild.MemberType, guild.GuildEmblemId, guild.FrameAssetId);
        }
        return copy;
    }
}
