namespace QV.Profile;

public partial class DefenderTeamInfo
{
    public const int HeroCount = 5;
    public const int RelicCount = 5;

    public bool EmptyHeroes => HeroIds.TrueForAll(Player.IsStringValueEmpty);

    public bool IsHeroEquipped(Hero? hero) => hero is not null && HeroIds.Contains(hero.HeroId);

    public bool IsRelicEquipped(Relic? relic) => relic is not null && RelicIds.Contains(relic.RelicId);
}
