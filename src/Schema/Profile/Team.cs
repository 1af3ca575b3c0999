namespace QV.Profile;

public partial class Team
{
    public const int LeaderIndex = 0;
    public const int HeroCount = 5;

    /// <summary>With the slot of the gambit, the last one.</summary>
    public const int RelicCount = 6;

    public static IReadOnlyList<int> Positions { get; } = [.. Enumerable.Range(0, HeroCount)];

    public bool EmptyHeroes => HeroIds.TrueForAll(Player.IsStringValueEmpty);

    public bool EmptyRelics => RelicIds.TrueForAll(Player.IsStringValueEmpty);

    public int GetEquippedHeroCount() => HeroIds.Count(id => !Player.IsStringValueEmpty(id));

    public int GetEquippedRelicCount() => RelicIds.Count(id => !Player.IsStringValueEmpty(id));

    public int GetEquippedPositionForHero(Hero hero) => HeroIds.IndexOf(hero.HeroId);

    public int GetEquippedPositionForRelic(Relic? relic) => relic is null ? -1 : RelicIds.IndexOf(relic.RelicId);

    public void ChangeName(string newName) => Display = newName;
}
