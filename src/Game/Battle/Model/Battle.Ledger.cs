using System.Runtime.CompilerServices;
using QV.Config;
using QV.Protocol.POW;
using Event = QV.Protocol.POW.Event;

namespace QV;

/// <summary>The ledger by which the server checks the outcome. It keeps the events that the server has asked for.</summary>
public sealed partial class Battle
{
    /// <summary>The maximum difference from 1 at which a factor is omitted.</summary>
    private const double Epsilon = 0.000001;

    private HashSet<EventType> _events = [];

    public ProofOfWork Pow { get; set; } = null!;

    public void InitPOW(HashSet<EventType>? powEvents)
    {
        Pow = NewLedger();
        _events = powEvents ?? [];
    }

    public Event CreateEvent() => new(Now - Pow.ReferenceTimestamp);

    /// <param name="force">Whether to record it even if the server doesn't need it.</param>
    public void POWAppendEvent(Event levent, bool force)
    {
        if (force || _events.Contains((EventType)levent.GetEventType())) Pow.Ledger.Add(levent);
    }

    /// <summary>Returns the current part of the ledger for sending, and starts a new one with the same indexes.</summary>
    public ProofOfWork POWChop()
    {
        var chopped = Pow;
        var next = Pow = NewLedger();
        // The server identifies the parts by their time.
        next.ReferenceTimestamp = Math.Max(next.ReferenceTimestamp, chopped.ReferenceTimestamp + 1);
        // Copy the tables, since the returned part is serialized on another thread.
        (next.Enemies, next.EnemySkills, next.Heroes) = (Copy(chopped.Enemies!), Copy(chopped.EnemySkills!), Copy(chopped.Heroes!));
        (next.HeroSkillInstances, next.Relics, next.GemTypes) = (Copy(chopped.HeroSkillInstances!), Copy(chopped.Relics!), Copy(chopped.GemTypes!));
        return chopped;
    }

    // --- The course of the battle

    public void POWNewGame() => Append(EventType.NewGame, new()
    {
        NewGame = new(MissionInstanceId, TeamHeroes.ConvertAll(hero => new HeroState(Pow.HeroIndex(hero))
        {
            AttackAsDouble = hero.AttackPoints, HpAsDouble = hero.HealthPoints, RcvAsDouble = hero.HealthRecoveryPoints,
        }))
        { TeamHPAsDouble = CurrentTeamHealthPoints },
    });

    public void POWTurnBegin() => Append(EventType.TurnBegin, new() { TurnBegin = new(MoveCount) });

    public void POWNewWave() => Append(EventType.NewWave, new() { NewWave = new((sbyte)CurrentWaveIdx, Pow.EnemyIndexes(CurrentWave!.Enemies)) });

    public void POWWaveStartingState() =>
        Append(EventType.WaveStartingState, new() { WaveState = new((sbyte)CurrentWaveIdx, Pow.EnemyStates(CurrentWave!.Enemies)) });

    public void POWGameOver(bool didWin) =>
        Append(EventType.GameOver, new() { GameOver = new(didWin, MoveCount) { RemainingHealth = (long)CurrentTeamHealthPoints } });

    public void POWAppEvent(AppEventType type) => Append(EventType.AppEvent, new() { AppEvent = new(type) });

    public void POWPlayerDeath(bool videoAvailable) => Append(EventType.PlayerDeath, new() { Death = new(videoAvailable) });

    public void POWInvestedContinue(InvestedContinueMethod method) => Append(EventType.PlayerInvestedContinue, new() { InvestedContinue = new(method) });

    public void POWDivestedContinue(string missionInstanceId) =>
        Append(EventType.PlayerDivestedContinue, new() { DivestedContinue = new(missionInstanceId) }, force: true);

    /// <param name="reason">The reason; if empty, the name of the caller.</param>
    public void POWDebugCheat(string reason, [CallerFilePath] string callerFile = "", [CallerMemberName] string caller = "") =>
        Append(
            EventType.DebugCheat,
            new() { DebugCheat = new(string.IsNullOrEmpty(reason) ? $"{Path.GetFileName(callerFile).Split('.')[0]}.{caller}" : reason) },
            force: true);

    // --- Skills

    public void POWPlayerSkillActivation(BattleHeroSkill skill)
    {
        if (!skill.Activatable) return;
        var activation = new HeroSkillActivation(Pow.HeroIndex(skill.Owner)) { SkillInstanceId = Pow.HeroSkillInstanceId(skill) };
        if (skill.Relic is { } relic) activation.RelicIdx = Pow.RelicIndex(relic);
        else if (skill.Scroll is not null) activation.RelicIdx = -1;
        Append(EventType.PlayerSkillActivation, new() { HeroSkill = activation });
    }

    public void POWEnemySkillActivation(BattleEnemySkill skill)
    {
        if (skill.Activatable) Append(EventType.EnemySkillActivation, new() { EnemySkill = new(Pow.EnemyIndex(skill.Owner), Pow.EnemySkillIndex(skill)) });
    }

    /// <param name="gemStatus">Whether the status of a gem charged it.</param>
    public void POWPlayerSkillCharge(BattleHeroSkill skill, double start, double end, bool gemStatus, List<BoardGem>? gems, double damage)
    {
        if (start == end) return;
        var charge = new PlayerSkillCharge(start, end, gemStatus) { HeroSkillInstanceId = Pow.HeroSkillInstanceId(skill), Gems = [] };
        if (gems is { Count: > 0 }) charge.Gems3 = gems.ConvertAll(Pow.GemCode);
        if (damage != 0) charge.Damage = damage;
        Append(EventType.PlayerSkillCharge, new() { SkillCharge = charge });
    }

    public void POWPlayerSkillDischarge(BattleHeroSkill skill) =>
        Append(EventType.PlayerSkillDischarge, new() { SkillDischarge = new() { HeroSkillInstanceId = Pow.HeroSkillInstanceId(skill) } });

    // --- Matches and attacks

    /// <summary>Records the matches of a move. Team-ups are counted here, so that tested moves don't count.</summary>
    public void POWMatchList(List<Match3> matches)
    {
        TeamAttackCount += matches.Count(match => match.TeamUp);
        Append(EventType.MatchList, new() { MatchList = new(matches) });
    }

    public void POWGemStatusEffect(GemStatus status, int count) => Append(EventType.GemStatusEffect, new() { GemStatus = new(status, count) });

    public void POWTileStatusEffect(TileStatus status, int count) => Append(EventType.TileStatusEffect, new() { TileStatus = new(status, count) });

    public void POWHeroAttack(GamerAttackData attack)
    {
        var record = new HeroAttack(Pow.HeroIndex(attack.Hero), Pow.EnemyIndex(attack.Enemy!), attack.AffinityAttackMultiplier,
            attack.MatchComboAttackMultiplier)
        {
            StartingHP = attack.StartingHP, AttackPoints = attack.AttackPoints, BlockedDamage = attack.BlockedDamage,
        };
        if (!IsNearlyOne(attack.GemsMultiplier)) record.GemsMultiplier = attack.GemsMultiplier;
        if (!IsNearlyOne(attack.BuffMultiplier)) record.BuffMultiplier = attack.BuffMultiplier;
        if (attack.Hero is { AttackStatMultiple: var multiple } && !IsNearlyOne(multiple)) record.AtkStatMultiple = multiple;
        if (attack.IsSkill)
        {
            if (attack.Source is { } skill) record.SkillInstanceId = Pow.HeroSkillInstanceId(skill);
            if (attack.AttackPointsPoW is { } snapshot) (record.Snapshot, record.Coefficient) = (snapshot, attack.AttackCoefficient);
        }
        Append(EventType.HeroAttack, new() { HeroAttack = record });
    }

    public void POWEnemyAttack(BattleEnemy enemy, double damage, double buffMultiplier, BattleEnemySkill? skill)
    {
        var record = new EnemyAttack(Pow.EnemyIndex(enemy)) { Damage = damage };
        if (skill is not null) record.SkillIdx = Pow.EnemySkillIndex(skill);
        if (!IsNearlyOne(buffMultiplier)) record.BuffMultiplier = buffMultiplier;
        Append(EventType.EnemyAttack, new() { EnemyAttack = record });
    }

    public void POWEnemyDeath(BattleEnemy enemy) => Append(EventType.EnemyDeath, new() { EnemyDeath = new(Pow.EnemyIndex(enemy)) });

    // --- Health

    public void POWTeamHealthChange(double starting, double change, List<BoardGem>? gems, List<BattleHeroSkill>? skills,
        BattleEnemySkill? enemySkill, BattleEnemy? enemy)
    {
        var record = new TeamHealthChange { StartingValueAsDouble = starting, ChangeAsDouble = change, Gems = [] };
        if (gems is { Count: > 0 }) record.Gems3 = gems.ConvertAll(Pow.GemCode);
        if (skills is { Count: > 0 }) record.HeroSkillInstanceIds = skills.ConvertAll(Pow.HeroSkillInstanceId);
        if (enemySkill is not null) record.EnemySkillIdx = Pow.EnemySkillIndex(enemySkill);
        if (enemy is not null) record.EnemyIdx = Pow.EnemyIndex(enemy);
        Append(EventType.TeamHealthChange, new() { TeamHealthChange = record });
    }

    public void POWTeamBonusHealth(bool falloff, long addv, AbstractSkill? owner)
    {
        var record = new TeamBonusHealth(falloff, addv);
        NameOwner(owner, id => record.HeroSkillInstanceId = id, id => record.EnemySkillIdx = id);
        Append(EventType.TeamBonusHealth, new() { TeamBonusHealth = record });
    }

    public void POWEnemyHealthChange(BattleEnemy enemy, double starting, double change, AbstractSkill? source, BattleTeamHero? hero)
    {
        var record = new EnemyHealthChange(Pow.EnemyIndex(enemy)) { StartingValueAsDouble = starting, ChangeAsDouble = change };
        NameOwner(source, id => record.HeroSkillInstanceId = id, id => record.EnemySkillIdx = id);
        if (hero is not null) record.HeroIdx = Pow.HeroIndex(hero);
        Append(EventType.EnemyHealthChange, new() { EnemyHealthChange = record });
    }

    // --- Stats

    public void POWEmitStat(HeroStat stat, BattleTeamHero hero)
    {
        if (!_events.Contains(EventType.EmitStat)) return;
        var index = Pow.HeroIndex(hero);
        var mods = hero.GetMods(stat).ConvertAll(mod =>
            new HeroStatModified(index, stat, false) { Multiply = mod.Multiplier, Add = mod.Adder, Stacker = mod.Stacker });
        var basevalue = stat is HeroStat.ATK or HeroStat.HP ? hero.UnmodifiedStatDouble(stat) : hero.UnmodifiedStat(stat);
        Append(EventType.EmitStat, new() { EmitStat = new(index, stat, basevalue, mods, hero.GetModifiedStat(stat)) });
    }

    public void POWHeroStatModified(BattleTeamHero hero, HeroStat which, bool falloff, double multiply, double addv, double stack, AbstractSkill? owner)
    {
        var record = new HeroStatModified(Pow.HeroIndex(hero), which, falloff) { Multiply = multiply, Add = addv, Stacker = stack };
        NameOwner(owner, id => record.HeroSkillInstanceId = id, id => record.EnemySkillIdx = id);
        Append(EventType.HeroStatModified, new() { HeroStatModified = record });
    }

    public void POWHeroStatSet(BattleTeamHero hero, HeroStat which, double directValue, AbstractSkill? owner)
    {
        var record = new HeroStatSet(Pow.HeroIndex(hero), which) { DirectValue = directValue };
        NameOwner(owner, id => record.HeroSkillInstanceId = id, id => record.EnemySkillIdx = id);
        Append(EventType.HeroStatSet, new() { HeroStatSet = record });
    }

    public void POWEnemyStatModified(BattleEnemy enemy, EnemyStat which, bool falloff, double multiply, double addv, double stack, AbstractSkill? owner)
    {
        var record = new EnemyStatModified(Pow.EnemyIndex(enemy), which, falloff) { Multiply = multiply, Add = addv, Stacker = stack };
        NameOwner(owner, id => record.HeroSkillInstanceId = id, id => record.EnemySkillIdx = id);
        Append(EventType.EnemyStatModified, new() { EnemyStatModified = record });
    }

    public void POWEnemyStatSet(BattleEnemy enemy, EnemyStat which, double directValue, AbstractSkill? owner)
    {
        var record = new EnemyStatSet(Pow.EnemyIndex(enemy), which) { DirectValue = directValue };
        NameOwner(owner, id => record.HeroSkillInstanceId = id, id => record.EnemySkillIdx = id);
        Append(EventType.EnemyStatSet, new() { EnemyStatSet = record });
    }

    // --- Storage

    private long Now => (long)Math.Round((_game.ServerTime() - DateTime.UnixEpoch).TotalMilliseconds);

    private ProofOfWork NewLedger() => new([])
    {
        SchemaVersion = Protocol_POWConstants.SchemaVersion, ReferenceTimestamp = Now,
        Enemies = [], EnemySkills = [], Heroes = [], HeroSkillInstances = [], Relics = [], GemTypes = [],
    };

    private static OrderedMap<TKey, TValue> Copy<TKey, TValue>(OrderedMap<TKey, TValue> table) where TKey : notnull
    {
        var copy = new OrderedMap<TKey, TValue>();
        foreach (var (key, value) in table) copy.Add(key, value);
        return copy;
    }

    private void Append(EventType type, Event what, bool force = false)
    {
        if (!force && !_events.Contains(type)) return;
        what.Timestamp = Now - Pow.ReferenceTimestamp;
        Pow.Ledger.Add(what);
    }

    private static bool IsNearlyOne(double factor) => Util.NearlyEquald(factor, 1, Epsilon);

    private void NameOwner(AbstractSkill? owner, Action<short> heroSkill, Action<sbyte> enemySkill)
    {
        if (owner is BattleHeroSkill heroOwner) heroSkill(Pow.HeroSkillInstanceId(heroOwner));
        else if (owner is BattleEnemySkill enemyOwner) enemySkill(Pow.EnemySkillIndex(enemyOwner));
    }
}
