namespace QV.Profile;

public partial class GuildWarTeamInfo
{
    public const int HeroCount = 5;
}
