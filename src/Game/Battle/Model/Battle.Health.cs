using QV.Config;

namespace QV;

public sealed partial class Battle
{
    private const string FirstLesson = "main_1_battle1";

    /// <summary>The minimum health in the first tutorial battle, which can't be lost.</summary>
    private const double FirstLessonFloor = 0.05;

    private float _teamRecovery;

    /// <summary>The summed health of all heroes, before the bonus.</summary>
    public double BaseTeamHealthPoints { get; set; }

    public double BonusTeamHealthPoints { get; set; }

    /// <summary>The attack bonus of a power attack, or of a continued battle.</summary>
    public double PowerAttackMultiplier { get; set; }

    public void SetPowerAttackMultiplier(double mult) => PowerAttackMultiplier = mult;

    /// <summary>The shield, which absorbs damage before the health.</summary>
    public double CurrentTeamShieldPoints { get; set; }

    public double MaxTeamHealthPoints => Math.Round(PowerAttackMultiplier * (BaseTeamHealthPoints + BonusTeamHealthPoints));

    public double CurrentTeamHealthPoints
    {
        get;
        set => field = value <= 1 && AreAllWavesDefeated ? 1 : value;
    }

    /// <summary>From 0 to 1.</summary>
    public double CurrentTeamHealthPercent => CurrentTeamHealthPoints / MaxTeamHealthPoints;

    /// <summary>Whether all enemies of the last wave are dead, so that the team can't be defeated any more.</summary>
    public bool AreAllWavesDefeated => _currentWaveIdx >= Waves.Count - 1
        && (_currentWaveIdx >= Waves.Count || Waves[_currentWaveIdx].Enemies.TrueForAll(enemy => enemy.CurrentHealthPoints <= 0));

    /// <returns>The change.</returns>
    public double ResetHPToMax()
    {
        var starting = CurrentTeamHealthPoints;
        var change = MaxTeamHealthPoints - starting;
        CurrentTeamHealthPoints = MaxTeamHealthPoints;
        POWTeamHealthChange(starting, change, null, null, null, null);
        return change;
    }

    /// <summary>Changes the team's health. All damage and healing uses this method.</summary>
    /// <param name="change">Negative for damage.</param>
    public void ApplyTeamHealthChange(double change, List<BoardGem>? sourceGems, List<BattleHeroSkill>? sourceSkills,
        BattleEnemySkill? sourceEnemySkill, BattleEnemy? sourceEnemy)
    {
        var starting = CurrentTeamHealthPoints;
        // Healing also raises the health to the minimum.
        CurrentTeamHealthPoints = Util.Clamp(starting + change, HealthFloor(), MaxTeamHealthPoints);
        POWTeamHealthChange(starting, CurrentTeamHealthPoints - starting, sourceGems, sourceSkills, sourceEnemySkill, sourceEnemy);
    }

    /// <summary>Returns the minimum health by skills that keep the team alive. The last such skill counts.</summary>
    private double HealthFloor()
    {
        if (TutorialManager.Instance.IsTutorialState(FirstLesson)) return Math.Ceiling(MaxTeamHealthPoints * FirstLessonFloor);
        var floor = 0d;
        foreach (var skill in GetActiveHeroSkills())
        {
            using var context = Formulas.Push(skill);
            foreach (var effect in skill.BattleSkillEffects)
                if (effect.Type == SkillEffectType.MinimumHealthPercent) floor = Math.Ceiling(MaxTeamHealthPoints * effect.ExValue);
        }
        return floor;
    }

    /// <summary>Returns the recovery of all heroes who are not knocked out. Cached until a hero's recovery changes.</summary>
    public float RCVForTeam()
    {
        if (_teamRecovery != 0) return _teamRecovery;
        foreach (var hero in TeamHeroes)
            if (!hero.IsKOd) _teamRecovery += hero.HealthRecoveryPoints;
        return _teamRecovery;
    }

    public void InvalidateTeamRCV() => _teamRecovery = 0;
}
