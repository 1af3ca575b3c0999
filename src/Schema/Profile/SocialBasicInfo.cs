using QV.Config;

namespace QV.Profile;

public partial class SocialBasicInfo
{
    private Hero? _profileHero;

    /// <summary>The leader, whom they lend to others. It stays the same one.</summary>
    public Hero GetProfileHero(Data data) =>
        _profileHero ??= Hero.TempHero(data, LeaderConfigHeroId, LeaderXp, LeaderLevel, LeaderAwakeningLevel, LeaderSkinId);
}
