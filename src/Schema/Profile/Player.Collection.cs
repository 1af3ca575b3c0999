using QV.Config;

namespace QV.Profile;

/// <summary>The player's collection and teams.</summary>
public partial class Player
{
    public IEnumerable<Hero> HeroesIter => Heroes?.Values ?? Enumerable.Empty<Hero>();
    public IEnumerable<Relic> AllRelicsIter => Relics?.Values ?? Enumerable.Empty<Relic>();
    public IEnumerable<Relic> RelicsIter => AllRelicsIter.Where(relic => relic.EquipType == EquipType.Relic);
    public IEnumerable<Relic> GambitsIter => AllRelicsIter.Where(relic => relic.EquipType == EquipType.Gambit);

    public long TotalGiftsCount => Gifts?.Values.Sum(static count => (long)count) ?? 0;

    /// <summary>Each type once, regardless of the amount.</summary>
    public List<Scroll> ScrollsList => [.. Known(Scrolls?.Keys, Data.Scrolls)];

    public IEnumerable<Config.Skin> SkinsIter => Known(Skins?.Values.Select(skin => skin.SkinId), Data.Skins);

    /// <summary>The tutorial states that are not completed.</summary>
    public List<TutorialState> Tutorials
    {
        get
        {
            var states = new List<TutorialState>();
            foreach (var id in TutorialStates ?? [])
            {
                if (Data.TutorialStates.TryGetValue(id, out var state)) states.Add(state);
                else Context.Warn($"Config did not contain tutorial state:{id}");
            }
            return states;
        }
    }

    /// <summary>Returns whether the player can buy a hero back, apart from its price. Client and server use the same rule.</summary>
    public HeroBuyback GetBuyback(Config.Hero hero)
    {
        if (Data.HeroSettings.HeroBuybackDisabled || hero.BuybackGroupTags is not { Count: > 0 } tags
            || HeroHistories?.GetValueOrDefault(hero.HeroId!) != HeroHistory.Owned)
            return HeroBuyback.NotPossible;
        return HeroesIter.Any(owned => owned.ConfigHero?.BuybackGroupTags?.Overlaps(tags) == true) ? HeroBuyback.NotAvailable : HeroBuyback.Available;
    }

    public Hero? GetHeroAt(int teamIndex, int position, List<Team> teams) => teams[teamIndex].GetHeroAt(position, Heroes!);

    public Hero? GetHeroAt(int groupIndex, int teamIndex, int position) => GetHeroAt(teamIndex, position, TeamGroups![groupIndex].Teams);

    public Relic? GetRelicAt(int teamIndex, int position, List<Team> teams) => teams[teamIndex].GetRelicAt(position, Relics!);

    public Relic? GetRelicAt(int groupIndex, int teamIndex, int position) => GetRelicAt(teamIndex, position, TeamGroups![groupIndex].Teams);

    public List<Relic> GetRelics(int groupIndex, int teamIndex) => TeamGroups![groupIndex].Teams[teamIndex].GetEquippedRelics(Relics!);

    public long ComputeTeamAttackForAffinity(Team team, AffinityID affinity) => team.ComputeTeamAttackForAffinity(affinity, Heroes!);

    public long ComputeMaxTeamHealth(Team team) => team.GetEquippedHeroes(Heroes ?? []).Sum(static hero => hero.Health);

    public long ComputeTeamRecovery(Team team) => team.ComputeTeamRecovery(Heroes!);

    private static IEnumerable<T> Known<T>(IEnumerable<string>? ids, OrderedMap<string, T> table)
    {
        foreach (var id in ids ?? [])
            if (table.TryGetValue(id, out var record)) yield return record;
    }
}
