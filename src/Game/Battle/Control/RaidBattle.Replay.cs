using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the damage of other players to the same raid boss since the last report, as a few simulated attacks.</summary>
internal sealed partial class RaidBattle
{
    /// <summary>Seconds.</summary>
    private const float AllyFadeTime = 0.3f, ShortestAllyVisit = 2, AllyVisitBuffer = 0.6f;

    private static readonly AffinityID[] OtherAffinities = [AffinityID.Fire, AffinityID.Earth, AffinityID.Water, AffinityID.Dark, AffinityID.Light];

    /// <summary>Ends with the health from the server's response.</summary>
    /// <param name="damage">The player's own reported damage.</param>
    /// <param name="startingAttacks">The number of attacks by all players before the report.</param>
    public IEnumerator AnimateRaidBossDamage(double damage, int startingAttacks, double startingHP)
    {
        var (boss, enemy) = (Model.RaidBoss!, RaidBossEnemy);
        var endingHP = boss.CurrentHealthAsDouble;
        Scene?.ShowRaidBossProgress();
        var (count, otherDamage, isReplayed) = ShareOfOthers(boss, damage, boss.TotalAttacks - startingAttacks, startingHP);
        var otherAttacks = Math.Clamp(count, 0, ConfigManager.Data.Settings.MaxAnimateRaidBossAttacks);
        var replayed = new List<(double Damage, Routine? Animation)>();
        if (isReplayed && boss.ConfigRaidBoss is not { IsHighScoreMode: true } && otherAttacks > 0)
            yield return ReplayOtherAttacks(otherDamage, otherAttacks, startingHP - damage, replayed);
        World.Log.Info($"RB My Damage:{damage} Other damage:{otherDamage} other attacks:{otherAttacks}");

        var shown = startingHP - damage;
        foreach (var (part, animation) in replayed)
        {
            if (animation is not null) yield return animation.Outcome;
            shown -= part;
            // The turn continues meanwhile, so that a later report may already have lowered the health further.
            if (Model.RaidBoss != boss) continue;
            enemy.CurrentHealthPoints = shown;
            yield return NotifyObservers(observer => observer.EnemyHealthChanged(isCorrection: true));
        }
        enemy.CurrentHealthPoints = Model.RaidBoss!.CurrentHealthAsDouble;
        yield return NotifyObservers(observer => observer.EnemyHealthChanged(isCorrection: true));
        if (endingHP <= 0) yield return EnemyTurn.KillEnemyRoutine(enemy, null, []);
    }

    /// <summary>Starts the simulated attacks one after another, while the card of the previous attacker is visible.</summary>
    /// <param name="hp">The boss's health before them.</param>
    /// <param name="replayed">Gets the attacks. Animations that have ended immediately are null.</param>
    private IEnumerator ReplayOtherAttacks(double damage, int count, double hp, List<(double Damage, Routine? Animation)> replayed)
    {
        var visit = Math.Max(count * TeamTurn.AttackSpacing + AllyVisitBuffer, ShortestAllyVisit);
        if (Scene is { } scene) StartRoutineFast(scene.AnimateRaidBossOther(AllyFadeTime, visit));
        yield return Wait.Seconds(AllyFadeTime);
        var (enemy, parts) = (RaidBossEnemy, SplitDamage(damage, count));
        for (var i = 0; i < parts.Count; i++)
        {
            if (i > 1) yield return Wait.Seconds(TeamTurn.AttackSpacing);
            var attack = new GamerAttackData
            {
                Enemy = enemy,
                StartingHP = hp,
                AttackPoints = parts[i],
                FlyoffPoints = parts[i],
                AffinityAttackMultiplier = 1,
                IgnoresAffinities = true,
                MatchComboAttackMultiplier = 1,
                GemsMultiplier = 1,
                BuffMultiplier = Math.Clamp(enemy.Resistance, 0, double.MaxValue),
                Affinity = OtherAffinities[Random.Next(OtherAffinities.Length)],
                RandomizeHeroAttackSource = i > 0,
                AttackType = i == parts.Count - 1 ? Model.PreviousAttackType : null,
            };
            hp -= parts[i];
            replayed.Add((parts[i], StartRoutineFast(TeamTurn.AttackEnemyRoutine([], [attack]))));
        }
    }

    /// <returns>The number and damage of other players' attacks. None are shown after the final attack.</returns>
    private static (int Count, double Damage, bool IsReplayed) ShareOfOthers(Profile.RaidBoss boss, double damage, int newAttacks, double startingHP)
    {
        var hpDrop = startingHP - boss.CurrentHealthAsDouble;
        if (boss.CurrentHealthAsDouble > 0) return damage > 0 ? (newAttacks - 1, hpDrop - damage, true) : (newAttacks, hpDrop, true);
        if (boss.LastStrikeGamer is { } last && last.GamerId == ProfileManager.Player?.BasicInfo?.GamerId)
            return (newAttacks - 1, damage >= startingHP && hpDrop <= damage && newAttacks > 1 ? newAttacks - 1 : hpDrop - damage, false);
        return hpDrop < damage ? (1, hpDrop, true) : (newAttacks, hpDrop - damage, true);
    }

    /// <summary>Splits damage at random into parts of at least 1.</summary>
    private static List<double> SplitDamage(double damage, int count)
    {
        if (count == 1) return [damage];
        var cuts = new List<float> { 0, 1 };
        for (var i = 1; i < count; i++) cuts.Add(Random.Next(1, 100) * 0.01f);
        cuts.Sort();
        var parts = new List<double>();
        for (var i = 0; i < count; i++) parts.Add(Math.Floor((damage - count) * (cuts[i + 1] - cuts[i])) + 1);
        parts[0] += Math.Max(damage - parts.Sum(), 0);
        return parts;
    }
}
