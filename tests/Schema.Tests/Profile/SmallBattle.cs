/*
 * Supplies the fighters and skills whose values formulas read while badges are calculated. A
 * Fighter wraps a profile hero and answers for ATK; it turns each configured skill into a
 * SkillInHand, which answers for POW and names the fighter as its parent source. Both inherit the
 * handling of variables from Provider. Skills are created on demand, and a skill creates others by
 * id through the function it got from its fighter.
 */
using QV;
using QV.Config;

namespace Vantorial.Schema.Tests;

/// <summary>Minimal battle models: heroes provide their statistics to formulas, and skills can create other skills.</summary>
internal sealed class SmallBattle(Data data) : IBattleModels
{
    public ISkillOwner<Skill> CreateTeamHero(QV.Profile.Hero profileHero, List<string> situationIds) =>
        new Fighter<Skill>(data, profileHero, ExprVarType.Hero, profileHero.ConfigHero.AllFilteredSkills, data.Skills);

    /// <summary>
    /// The hero's own defender skills come before those of the relics, which follow in the order of
    /// the list.
    /// </summary>
    public ISkillOwner<EnemySkill> CreateDefender(QV.Profile.Hero profileHero, List<QV.Profile.Relic> defenderRelics) =>
        new Fighter<EnemySkill>(data, profileHero, ExprVarType.Enemy,
            profileHero.ConfigHero.DefenderSkills.Concat(defenderRelics.SelectMany(relic => relic.ConfigRelic.DefenderSkills)), data.EnemySkills);

    private abstract class Provider(Data data, ExprVarType type) : IExpressionContextProvider
    {
        /// <summary>
        /// Each fighter and each skill has a store of its own, so setting a variable on one doesn't
        /// change it on another.
        /// </summary>
        private readonly VariableStore _variables = new(data.SharedExpressionContext);

        protected Data Data => data;

        public virtual IExpressionContextProvider? ParentSource => null;
        public ExprVarType ProviderType => type;
        public double GetVar(string exprVarId) => _variables.Get(exprVarId);
        public void SetVar(string exprVarId, double value) => _variables.Set(exprVarId, value);

        /// <summary>
        /// A key that this provider doesn't know gives false and 0, which differs from a known key
        /// whose value is 0.
        /// </summary>
        public bool TryGetValue(ExprOp key, out double value)
        {
            value = Value(key) ?? 0;
            return Value(key) is not null;
        }

        /// <summary>
        /// Null means that the provider has no value for the key.
        /// </summary>
        protected abstract double? Value(ExprOp key);
    }

    private sealed class Fighter<TSkill>(Data data, QV.Profile.Hero hero, ExprVarType type, IEnumerable<TSkill> skills, OrderedMap<string, TSkill> table)
        : Provider(data, type), ISkillOwner<TSkill> where TSkill : class, ISkillDescriptor
    {
        /// <summary>
        /// The sequence is lazy: every enumeration creates new skills. Changes to the power or
        /// relic of a skill last only on the object the caller holds.
        /// </summary>
        public IEnumerable<IBattleSkill> Skills => skills.Select(CreateSkill);

        /// <summary>
        /// Skills made by this one are looked up in the same table and belong to the same fighter,
        /// at any depth.
        /// </summary>
        public IBattleSkill CreateSkill(TSkill skill) => new SkillInHand(Data, this, skill, id => CreateSkill(table[id]));

        protected override double? Value(ExprOp key) => key == ExprOp.ATK ? hero.Attack : null;
    }

    private sealed class SkillInHand(Data data, IExpressionContextProvider owner, ISkillDescriptor skill, Func<string, IBattleSkill> create)
        : Provider(data, ExprVarType.Skill), IBattleSkill
    {
        public override IExpressionContextProvider ParentSource => owner;
        public ISkillDescriptor SkillDesc => skill;
        /// <summary>
        /// Starts with the configured power. POW reads this property, so a later change shows in
        /// formulas.
        /// </summary>
        public double Power { get; set; } = skill.Power;
        public QV.Profile.Relic? Relic { get; set; }
        public Scroll? Scroll { get; set; }
        public IExpressionContextProvider? VsTarget { get; set; }

        /// <summary>
        /// Skills are created one by one as the caller asks for them, so a skill that creates
        /// itself doesn't recurse here. Each takes over the current power of its creator instead of
        /// its configured one.
        /// </summary>
        public IEnumerable<IBattleSkill> CreateSubSkills(SkillEffect effect, bool menu)
        {
            foreach (var id in effect.Skillids!)
            {
                var created = create(id);
                created.Power = Power;
                yield return created;
            }
        }

        protected override double? Value(ExprOp key) => key == ExprOp.POW ? Power : null;
    }
}
