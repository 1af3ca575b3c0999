namespace QV.Profile;

public partial class DefenderTeamInfo
{
    public const int HeroCount = 5;
    public const int RelicCount = 5;

    private OwnedTeam _team = new();

    public List<Hero> AsNonNullHeroes => [.. _team.Heroes];
    public List<Relic> AsNonNullRelics => [.. _team.Relics];

    /// <summary>The known heroes, followed by null for the remaining slots.</summary>
    public List<Hero?> AsProfileHeroList => OwnedTeam.InSlots(_team.Heroes, HeroCount);

    /// <summary>The known relics, followed by null for the remaining slots.</summary>
    public List<Relic?> AsProfileRelicList => OwnedTeam.InSlots(_team.Relics, RelicIds.Count);

    public double PowerLevel => _team.PowerLevel;

    public bool EmptyHeroes => HeroIds.TrueForAll(Player.IsStringValueEmpty);

    /// <summary>Replaces the ids with heroes that the player owns.</summary>
    public void Setup(Player player) => _team = new(player, HeroIds.Take(HeroCount), RelicIds);

    public bool IsHeroEquipped(Hero? hero) => hero is not null && HeroIds.Contains(hero.HeroId);

    public bool IsRelicEquipped(Relic? relic) => relic is not null && RelicIds.Contains(relic.RelicId);
}
