/*
 * Turns the matches of a turn into attack points, an attack order and healing. ScoreHeroes picks
 * the rule by match type, and the plain and team-up rules add to the heroes' points and to the
 * turn totals kept in Battle. Hearts only raise a healing multiplier there; ScoreTeamHealth must
 * run afterwards to convert it into health points, which TurnHealing then scales by the combo. A
 * simulated match takes the same path but adds to RunningAttackPoints instead, which
 * ResetRunningAttackPoints clears. NewMatch is separate: it counts gems per affinity and resolves
 * the skills that those counts trigger.
 */
using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Scores matches. Heroes of the match's affinity get attack points for this turn and a place in the attack order, hearts
/// heal the team at the end of the turn. Multipliers use single precision, since the server compares them.
/// </summary>
internal sealed partial class MatchScoring(BattleController controller) : BattlePart(controller)
{
    /// <summary>The gems of the current match that are already counted.</summary>
    private readonly HashSet<BoardGem> _skillTouched = [];

    /// <summary>
    /// Gems per affinity in the current match. The map's order is the order in which NewMatch lets
    /// affinities trigger skills.
    /// </summary>
    private readonly OrderedMap<AffinityID, int> _gemcounts = [];

    /// <param name="count">The number of gems. A match of the minimum length counts 1.</param>
    public float GetMatchBasicMultiplier(int count)
    {
        // Below the minimum the value is a fraction, above it each further gem adds a fixed step.
        // With a minimum of 3 and a multiplier of 0.25, 2 gems give 0.67, 3 give 1 and 5 give 1.5.
        var least = Battle.Board.MatchTilesMin;
        return count < least ? count / (float)least : (count - least) * (float)Battle.Board.MatchTilesMultiplier + 1;
    }

    /// <summary>The health that the matches of the turn give back to the team.</summary>
    public double TurnHealing =>
        Math.Round(Battle.TurnTeamHealthPointsIncrease * Battle.PowerAttackMultiplier * GetComboAttackMultiplier(Battle.TurnMatchComboCount));

    public float GetComboAttackMultiplier(int matchCount)
    {
        // The match that reaches the minimum is already the first step. With a minimum of 2, a
        // multiplier of 0.25 and a modifier of 1, one match gives 1, two give 1.25 and four give
        // 1.75.
        var steps = matchCount - Battle.Board.MatchComboMin + 1;
        return steps < 1 ? 1 : 1 + (float)Battle.Board.MatchComboMultiplier * (float)Battle.Board.ComboModifier * steps;
    }

    /// <param name="simulate">Whether this is a preview of a move. It only changes the heroes' displayed points and whether they attack all enemies.</param>
    public void ScoreHeroes(IMatchInfo match, bool simulate)
    {
        // These points come on top of the one that the match itself adds to the combo further
        // down.
        if (!simulate) Battle.TurnMatchComboCount += GemComboScore(match);
        switch (match.MatchType)
        {
            case MatchType.Group or MatchType.CriticalStrike or MatchType.Stored: ScorePlainMatch(match, simulate); break;
            case MatchType.TeamUp: ScoreTeamUp(match, simulate); break;
        }
    }

    /// <summary>
    /// Previews add to these points, so without a reset the values of successive previews would
    /// pile up.
    /// </summary>
    public void ResetRunningAttackPoints()
    {
        foreach (var hero in Battle.TeamHeroes) hero.RunningAttackPoints = 0;
    }

    /// <summary>Recalculates the healing of the turn from all hearts so far.</summary>
    public void ScoreTeamHealth()
    {
        // Without hearts the stored healing stays as it is.
        if (Battle.TurnTeamHealthMultiplier <= 0) return;
        var recovery = Battle.GetTeamHeroes(ignoreKOd: true, includeProxy: false).Sum(static hero => hero.HealthRecoveryPoints);
        var factor = 1.0;
        // Without recovery points the product is zero whatever the skills say, so they are not
        // evaluated.
        if (recovery > 0)
        {
            foreach (var skill in Battle.GetActiveHeroSkills())
            {
                // The skill's context covers only the reading of its own effects, and is disposed
                // before the next skill is pushed.
                using var context = Formulas.Push(skill);
                foreach (var effect in skill.BattleSkillEffects)
                    if (effect.Type == SkillEffectType.ModifyTeamRecoveryPercent) factor *= effect.ExValue.Evaluated;
            }
        }
        // Assigned from the turn's whole multiplier rather than added, so that a second call
        // doesn't count earlier hearts twice. Recovery 101, multiplier 1.5 and factor 1.5 give
        // 227.25, stored as 227.
        Battle.TurnTeamHealthPointsIncrease = Math.Floor(factor * (recovery * Battle.TurnTeamHealthMultiplier));
    }

    /// <summary>Offers the gems of a match to all skills, one affinity after the other.</summary>
    public IEnumerator NewMatch(IMatchInfo match)
    {
        // Both collections are reused for each match, so leftovers would inflate the counts.
        _skillTouched.Clear();
        _gemcounts.Clear();
        foreach (var group in match.InfoGetMatchGroups())
        {
            group.ForEachGem(UpdateGemCounts);
            group.ForEachGem(BoostAttackVFX);
        }
        // Skills are collected for all affinities before any is resolved, so the shared counts are
        // no longer needed once this routine first yields.
        var triggered = new List<AbstractSkill>();
        foreach (var (affinity, count) in _gemcounts)
        {
            var context = new SkillTriggerContext(SkillTriggerType.Match, Formulas)
            {
                Value = count, Affinity = affinity, EventName = "", LastGemCount = count,
            };
            // Within an affinity, enemy skills come before hero skills.
            triggered.AddRange(Skills.TriggeredEnemySkills(context));
            triggered.AddRange(Skills.TriggeredHeroSkills(context));
        }
        yield return Skills.ResolveMixedSkills(triggered, true);
    }

    /// <summary>
    /// Counts a gem once even if groups share it: two groups of 3 that cross in one gem of the same
    /// affinity count 5. Returns false for a gem that was already counted.
    /// </summary>
    private bool UpdateGemCounts(BoardGem gem)
    {
        if (!_skillTouched.Add(gem)) return false;
        _gemcounts[gem.Affinity] = _gemcounts.GetValueOrDefault(gem.Affinity) + 1;
        return true;
    }

    private bool BoostAttackVFX(BoardGem gem)
    {
        // Without a live team view, as in a battle with no screen, the effect is skipped.
        BattleTeamView.Live()?.BoostAttackVFX(gem);
        return true;
    }

    /// <summary>Power gems count as separate matches.</summary>
    private static int GemComboScore(IMatchInfo match)
    {
        var score = 0;
        // A team-up adds the scores of its two power gems in a pass of their own, before the pass
        // over the match's gems. Infected gems add nothing in either.
        if (match.MatchType == MatchType.TeamUp)
            foreach (var gem in match.InfoGetSpecialGems())
                if (!gem.IsInfected) score += gem.GemType.ComboScore;
        foreach (var gem in match.InfoGetGems())
            if (!gem.IsInfected) score += gem.GemType.ComboScore;
        return score;
    }

    private void AddToAttackOrder(BattleTeamHero hero)
    {
        hero.TurnShouldAttack = true;
        // A hero who matches again keeps the earlier place, so the order follows each hero's first
        // match.
        if (!Battle.TurnAttackOrder.Contains(hero)) Battle.TurnAttackOrder.Add(hero);
    }

    private static void PushAttackTypes(BattleTeamHero hero, IMatchInfo match)
    {
        // A power gem passes its type only to heroes of its own affinity, even if the match spans
        // two affinities.
        foreach (var gem in match.InfoGetSpecialGems())
            if (!gem.IsInfected && gem.Affinity == hero.AffinityId) hero.PushAttackType(gem.GemType);
    }

    private void ScorePlainMatch(IMatchInfo match, bool simulate)
    {
        // Infected gems don't lengthen a match. Without a group to count, the match's own length
        // is used.
        var length = match.MatchGroup?.CountGems(static gem => !gem.IsInfected) ?? match.InfoGetMatchLength();
        var value = GetMatchBasicMultiplier(length) * match.InfoGetCriticalMultiplier();
        var heroes = Battle.GetTeamHeroesWithAffinity(match.PrimaryAffinity, ignoreKOd: true);
        // The value is 0 if nobody gains from the match. Hearts without a hero of that affinity
        // count only in a real match, not in a preview.
        match.PrimaryMatchValue = heroes.Count > 0 || (match.PrimaryAffinity == AffinityID.Health && !simulate) ? value : 0;
        if (simulate)
        {
            foreach (var hero in heroes) hero.RunningAttackPoints += value;
            return;
        }
        // If a living hero has the hearts' affinity, hearts are scored as an attack instead of as
        // healing.
        if (heroes.Count == 0 && match.PrimaryAffinity == AffinityID.Health)
        {
            ScoreHearts(match, value);
            return;
        }
        Battle.TurnMatchComboCount++;
        foreach (var hero in heroes)
        {
            if (match.MatchType == MatchType.CriticalStrike)
            {
                // Critical attackers move to the front. Removing first avoids a duplicate entry,
                // and AddToAttackOrder then finds the hero in place. With several heroes the last
                // one ends up first: A and B become B, A.
                hero.TurnAttackAllEnemies = hero.TurnAttackIsCritical = true;
                Battle.TurnAttackOrder.Remove(hero);
                Battle.TurnAttackOrder.Insert(0, hero);
            }
            AddToAttackOrder(hero);
            hero.TurnAttackPoints += value;
            PushAttackTypes(hero, match);
        }
    }

    /// <summary>Hearts only extend the combo if the team needs healing.</summary>
    private void ScoreHearts(IMatchInfo match, double value)
    {
        if (Battle.CurrentTeamHealthPoints < Battle.MaxTeamHealthPoints) Battle.TurnMatchComboCount++;
        // Values of several heart matches add up here; ScoreTeamHealth turns the sum into health.
        Battle.TurnTeamHealthMultiplier += value;
        Battle.TurnHearts.AddRange(match.InfoGetGems());
    }

    /// <summary>Scores a team-up of two power gems. Each affinity gains by its own gems.</summary>
    private void ScoreTeamUp(IMatchInfo match, bool simulate)
    {
        var special = match.InfoGetSpecialGems();
        // The match must have at least two special gems. The first decides the primary affinity.
        var (primary, secondary) = (special[0], special[1]);
        var (primaryGems, secondaryGems) = (new List<BoardGem>(), new List<BoardGem>());
        var (primaryValue, secondaryValue) = (1.0, 1.0);
        var rules = Battle.Board;
        foreach (var gem in match.InfoGetGems())
        {
            if (gem.Destroyed || gem.IsInfected) continue;
            // A plain gem counts 1 and a power gem its own score, each scaled by the step for
            // extra tiles.
            var part = (gem.IsPowerGem ? (float)gem.GemType.GemScore : 1) * (float)rules.MatchTilesMultiplier;
            if (gem.Affinity == primary.Affinity)
            {
                primaryValue += part;
                primaryGems.Add(gem);
            }
            else
            {
                // Gems of any affinity other than the primary one land on this side.
                secondaryValue += part;
                secondaryGems.Add(gem);
            }
        }
        // Four plain gems with a tile multiplier of 0.25 give 1 + 1 = 2. A gem score of 2 and a
        // team-up multiplier of 1.5 make that 6, and a second power gem of the same affinity with
        // score 2 makes it 12.
        primaryValue *= primary.GemType.GemScore * rules.MatchTeamUpMultiplier;
        if (primary.Affinity == secondary.Affinity) primaryValue *= secondary.GemType.GemScore;
        else
        {
            secondaryValue *= secondary.GemType.GemScore * rules.MatchTeamUpMultiplier;
            // The secondary side is awarded first, so its new attackers stand before the primary
            // ones in the attack order.
            match.SecondaryMatchValue += AwardTeamUpSide(match, secondary.Affinity, secondaryValue, secondaryGems, simulate);
        }
        match.PrimaryMatchValue += AwardTeamUpSide(match, primary.Affinity, primaryValue, primaryGems, simulate);
        if (!simulate) Battle.TurnMatchComboCount++;
    }

    /// <returns>The value that is shown flying to the heroes of that affinity: the points of the first one, or the healing.</returns>
    private double AwardTeamUpSide(IMatchInfo match, AffinityID affinity, double value, List<BoardGem> gems, bool simulate)
    {
        var heroes = Battle.GetTeamHeroesWithAffinity(affinity, ignoreKOd: true);
        if (heroes.Count == 0)
        {
            if (affinity != AffinityID.Health) return 0;
            // A preview returns the healing without touching the turn's totals.
            if (simulate) return value;
            Battle.TurnTeamHealthMultiplier += value;
            Battle.TurnHearts.AddRange(gems);
            return value;
        }
        var shown = 0.0;
        for (var i = 0; i < heroes.Count; i++)
        {
            var hero = heroes[i];
            if (!simulate) AddToAttackOrder(hero);
            var points = WithTeamUpBonus(hero, value);
            hero.TurnAttackAllEnemies = true;
            if (simulate) hero.RunningAttackPoints += points;
            else
            {
                hero.TurnAttackPoints += points;
                PushAttackTypes(hero, match);
            }
            // Bonuses can differ between heroes, so the points of the first one stand for the
            // side.
            if (i == 0) shown = points;
        }
        return shown;
    }

    /// <summary>
    /// Percentages of all skills multiply each other, and flat bonuses are added after them. A
    /// value of 6 with percentages 1.5 and 2 and a flat bonus of 3 gives 21. Skills of the whole
    /// living team count, not just the hero's own.
    /// </summary>
    private double WithTeamUpBonus(BattleTeamHero hero, double value)
    {
        var (flat, percent) = (0, 1f);
        foreach (var member in Battle.GetTeamHeroes(ignoreKOd: true, includeProxy: true))
        {
            foreach (var skill in member.ActivatedSkills)
            {
                using var context = Formulas.Push(skill);
                flat += skill.GetAttackFlat(hero, null, BuffAttackType.TeamUp);
                percent *= skill.GetAttackPercent(hero, null, BuffAttackType.TeamUp);
            }
        }
        return value * percent + flat;
    }
}
