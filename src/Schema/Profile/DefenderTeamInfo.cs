namespace QV.Profile;

public partial class DefenderTeamInfo
{
    public const int HeroCount = 5;
    public const int RelicCount = 5;

    public bool EmptyHeroes => HeroIds.TrueForAll(Player.IsStringValueEmpty);
}
