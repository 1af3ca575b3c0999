using QV.Config;

namespace QV;

public sealed partial class Battle
{
    /// <summary>Groups of gems that have collapsed in this turn.</summary>
    public List<List<BoardGem>> TurnCollapseGroups { get; } = [];

    /// <summary>Heroes in the order in which they attack.</summary>
    public List<BattleTeamHero> TurnAttackOrder { get; } = [];

    public int TurnMatchMoveCount { get; set; }
    public int TurnMatchComboCount { get; set; }

    /// <summary>The healing by heart gems.</summary>
    public double TurnTeamHealthPointsIncrease { get; set; }

    /// <summary>The healing by skills that is not applied yet.</summary>
    public double SkillTeamHealthPointsIncrease { get; set; }

    public double TurnTeamHealthMultiplier { get; set; }
    public List<BoardGem> TurnHearts { get; } = [];

    public HashSet<Enemy> EnemiesDefeated { get; } = [];

    public void ResetTurnStats()
    {
        TurnMatchMoveCount = 0;
        TurnMatchComboCount = 0;
        TurnTeamHealthPointsIncrease = 0;
        TurnTeamHealthMultiplier = 0;
        TurnCollapseGroups.Clear();
        foreach (var hero in TeamHeroes) hero.ResetTurnStats();
        TurnAttackOrder.Clear();
        TurnHearts.Clear();
    }

    public void DecrementKO()
    {
        foreach (var hero in TeamHeroes) hero.DecrementKO();
    }

    public void DecrementMoveClock(float deltaTime) => MoveClock = Math.Max(0, MoveClock - deltaTime);

    public void AddDefeatEnemy(Enemy enemy) => EnemiesDefeated.Add(enemy);

    /// <summary>Whether the player has defeated such an enemy, in this battle or earlier.</summary>
    public bool EnemyHasBeenDefeated(Enemy enemy) =>
        EnemiesDefeated.Contains(enemy) || _game.Player?.HeroHistories?.ContainsKey(enemy.HeroAssetId) == true;

    public void AddCollapse(List<BoardGem> group) => TurnCollapseGroups.Add(group);

    /// <summary>Whether more than this number of groups have collapsed with a gem of that affinity and rank.</summary>
    public bool DidCollapse(int countthreshold, AffinityID affinity, int minrank) =>
        TurnCollapseGroups.Count(group => group.Exists(gem =>
            gem.GemType.Rank >= minrank && (affinity == AffinityID.Any || gem.BaseAffinity == affinity))) > countthreshold;

    public static bool AffinityIsHealth(AffinityID affinity) => affinity == AffinityID.Health;
}
