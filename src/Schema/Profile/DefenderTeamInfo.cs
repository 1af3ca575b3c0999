namespace QV.Profile;

public partial class DefenderTeamInfo
{
    public const int HeroCount = 5;
    public const int RelicCount = 5;

    public List<Hero> AsNonNullHeroes { get; private set; } = [];
    public List<Relic> AsNonNullRelics { get; private set; } = [];

    /// <summary>The known heroes, followed by null for the remaining slots.</summary>
    public List<Hero?> AsProfileHeroList => [.. AsNonNullHeroes, .. Enumerable.Repeat<Hero?>(null, HeroCount - AsNonNullHeroes.Count)];

    /// <summary>The known relics, followed by null for the remaining slots.</summary>
    public List<Relic?> AsProfileRelicList =>
        [.. AsNonNullRelics, .. Enumerable.Repeat<Relic?>(null, Math.Max(0, RelicIds.Count - AsNonNullRelics.Count))];

    public double PowerLevel { get; private set; }

    public bool EmptyHeroes => HeroIds.TrueForAll(Player.IsStringValueEmpty);

    /// <summary>Replaces the ids with heroes that the player owns.</summary>
    public void Setup(Player player)
    {
        AsNonNullHeroes = [.. HeroIds.Take(HeroCount).Select(id => player.Heroes!.GetValueOrDefault(id)).OfType<Hero>()];
        AsNonNullRelics = [.. RelicIds.Select(id => player.Relics!.GetValueOrDefault(id)).OfType<Relic>()];
        PowerLevel = AsNonNullHeroes.Sum(hero => hero.DefensivePower(AsNonNullRelics));
    }

    public bool IsHeroEquipped(Hero? hero) => hero is not null && HeroIds.Contains(hero.HeroId);

    public bool IsRelicEquipped(Relic? relic) => relic is not null && RelicIds.Contains(relic.RelicId);
}
