using QV.Protocol.POW;
using Vantorial.Engine;

namespace QV;

/// <summary>The indexes that ledger events use in place of ids. New ids get the next free index.</summary>
public static class LedgerIndexes
{
    /// <summary>Stands for a hero without a record, and for anything that no longer fits into its table.</summary>
    private const sbyte NoIndex = -1;

    private const sbyte Gambit = unchecked((sbyte)254);

    /// <summary>The indexes below the reserved ones.</summary>
    private const int MaxEntries = 254;

    extension(ProofOfWork ledger)
    {
        public sbyte HeroIndex(BattleTeamHero? hero) => hero switch
        {
            BattleTeamGambit => Gambit,
            { ProfileHero: { } profile } => KeyOf(ledger.Heroes!, profile.HeroId),
            _ => NoIndex,
        };

        /// <summary>Proxies count as the enemy -1.</summary>
        public sbyte EnemyIndex(BattleEnemy enemy) => KeyOf(ledger.Enemies!, enemy.WaveEnemy?.EnemyInstanceId ?? -1);

        public List<sbyte> EnemyIndexes(List<BattleEnemy> enemies) => enemies.ConvertAll(ledger.EnemyIndex);

        public List<EnemyState> EnemyStates(List<BattleEnemy> enemies) => enemies.ConvertAll(enemy => new EnemyState(ledger.EnemyIndex(enemy))
        {
            AttackAsDouble = enemy.AttackPoints, HpAsDouble = enemy.CurrentHealthPoints, MaxHpAsDouble = enemy.MaxHealthPoints,
            TurnCount = enemy.TurnsUntilAttack,
        });

        public sbyte EnemySkillIndex(BattleEnemySkill skill) => KeyOf(ledger.EnemySkills!, skill.SkillId);

        public sbyte RelicIndex(Profile.Relic relic) => KeyOf(ledger.Relics!, relic.RelicId);

        public short HeroSkillInstanceId(BattleHeroSkill skill)
        {
            ledger.HeroSkillInstances![skill.InstanceId] = skill.SkillId;
            return skill.InstanceId;
        }

        public int GemCode(BoardGem gem) => ledger.GemCode(gem.GemType.GemTypeId, gem.Coord.X, gem.Coord.Y);

        /// <summary>From the lowest byte: column, row, and two for the type.</summary>
        public int GemCode(string gemTypeId, int x, int y)
        {
            var types = ledger.GemTypes!;
            foreach (var (key, id) in types)
                if (id == gemTypeId) return Code(key);
            var next = (short)types.Count;
            types[next] = gemTypeId;
            return Code(next);

            int Code(short type) => (byte)x | (byte)y << 8 | type << 16;
        }
    }

    private static sbyte KeyOf<T>(OrderedMap<sbyte, T> table, T value) where T : notnull
    {
        foreach (var (key, listed) in table)
            if (EqualityComparer<T>.Default.Equals(listed, value)) return key;
        if (table.Count >= MaxEntries)
        {
            World.Current.Log.Warning($"The ledger has no free index for {value}");
            return NoIndex;
        }
        var next = (sbyte)table.Count;
        table[next] = value;
        return next;
    }
}
