using QV.Config;

namespace QV.Profile;

public partial class SocialBasicInfo
{
    private Hero? _profileHero;

    /// <summary>With the tag of the player's guild: "Marigold [OWLS]".</summary>
    public string DisplayWithTag => GuildBasicInfo?.DisplayTag is { Length: > 0 } tag ? $"{Display} [{tag}]" : Display;

    /// <summary>The leader, whom they lend to others. It stays the same one.</summary>
    public Hero GetProfileHero(Data data) =>
        _profileHero ??= Hero.TempHero(data, LeaderConfigHeroId, LeaderXp, LeaderLevel, LeaderAwakeningLevel, LeaderSkinId);
}
