using System.Runtime.CompilerServices;
using QV.Profile;

namespace QV.Protocol.GuildWar;

public partial class GuildWarPlayerInfo
{
    private double _defenseTeamPower;

    /// <summary>Whether there is nobody left to attack.</summary>
    public bool IsDefeated => HeroesKilled.TrueForAll(killed => killed);

    /// <summary>Whether all defenders have fallen. Players who have joined during the match have none to lose.</summary>
    public bool HasLostDefenders => IsDefeated && Heroes.Count > 0;

    /// <summary>Whether the player is listed among the killed. Members without defenders can still attack, but opponents have nobody to attack there.</summary>
    public bool IsListedAsKilled(bool isOurGuild) => isOurGuild ? HasLostDefenders : IsDefeated;

    public bool IsAvailableForAttack => Attacker is null && !IsDefeated;

    /// <summary>The power of all defenders. It is computed once.</summary>
    public double DefenseTeamPower => _defenseTeamPower != 0 ? _defenseTeamPower : _defenseTeamPower = Heroes.Sum(hero => hero.DefensivePower(Relics));

    /// <summary>Returns the defender at a place, and whether he has fallen. If there are fewer than places, the first places are empty.</summary>
    public (Hero? Hero, bool IsKilled) GetDefender(int place)
    {
        var index = HeroesKilled.Count - GuildWarTeamInfo.HeroCount + place;
        return (Heroes.ElementAtOrDefault(Heroes.Count - GuildWarTeamInfo.HeroCount + place), index < 0 || HeroesKilled[index]);
    }

    public int GetKilledCount() => HeroesKilled.Count(killed => killed);

    /// <summary>Returns the index of the first hero that is still alive, or the number of heroes if there is none.</summary>
    public int GetFirstAvailableIndex() => HeroesKilled.Take(Heroes.Count).TakeWhile(killed => killed).Count();

    /// <summary>Returns against how many of the defenders a team has a counter.</summary>
    public int GetNumberOfSkillCounters(Team vsTeam, bool onlyAlive) =>
        Heroes.Zip(HeroesKilled).Count(hero => !(hero.Second && onlyAlive) && vsTeam.HasHeroCounter(hero.First, Relics));

    /// <summary>Returns a number that changes with the player's kills, attacks and attacker.</summary>
    public int GetGuildWarSequenceHashCode(int seed) =>
        unchecked(seed * 200 + GetKilledCount() + WavesCleared + RemainingAttacks) ^ (Attacker is null ? 0 : RuntimeHelpers.GetHashCode(Attacker));
}
