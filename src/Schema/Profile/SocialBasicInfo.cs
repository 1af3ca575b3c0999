using QV.Config;

namespace QV.Profile;

public partial class SocialBasicInfo
{
    private Hero? _profileHero;

    /// <summary>The name with the guild's tag: "Marigold [OWLS]".</summary>
    public string DisplayWithTag => GuildBasicInfo?.DisplayTag is { Length: > 0 } tag ? $"{Display} [{tag}]" : Display;

    /// <summary>Returns the player's leader, who can be borrowed as a helper. Always returns the same instance.</summary>
    public Hero GetProfileHero(Data data)
    {
        if (_profileHero is not null) return _profileHero;
        _profileHero = Hero.TempHero(data, LeaderConfigHeroId, LeaderXp, LeaderLevel, LeaderAwakeningLevel, LeaderSkinId);
        _profileHero.Owner = this;
        return _profileHero;
    }

    public bool InSameGuild(Player? player) => GuildBasicInfo?.GuildId is { } guild && player is { InGuild: true } && player.GuildInfo?.GuildId == guild;
}
