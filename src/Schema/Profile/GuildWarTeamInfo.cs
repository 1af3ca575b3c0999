namespace QV.Profile;

public partial class GuildWarTeamInfo
{
    public const int HeroCount = 5, RelicCount = 5;

    private OwnedTeam _team = new();

    public List<Hero> AsNonNullHeroes => [.. _team.Heroes];
    public List<Relic> AsNonNullRelics => [.. _team.Relics];

    /// <inheritdoc cref="DefenderTeamInfo.AsProfileHeroList"/>
    public List<Hero?> AsProfileHeroList => OwnedTeam.InSlots(_team.Heroes, HeroCount);

    /// <inheritdoc cref="DefenderTeamInfo.AsProfileRelicList"/>
    public List<Relic?> AsProfileRelicList => OwnedTeam.InSlots(_team.Relics, DefensiveTeamRelicIds?.Count ?? 0);

    public double PowerLevel => _team.PowerLevel;

    /// <summary>Replaces the ids with heroes that the player owns.</summary>
    public void Setup(Player player) => _team = new(player, DefensiveTeamHeroIds.Take(HeroCount), DefensiveTeamRelicIds ?? []);

    public bool IsHeroEquipped(Hero? hero) => hero is not null && _team.Heroes.Exists(own => ReferenceEquals(own, hero));

    public bool IsRelicEquipped(Relic? relic) => relic is not null && _team.Relics.Exists(own => ReferenceEquals(own, relic));
}
