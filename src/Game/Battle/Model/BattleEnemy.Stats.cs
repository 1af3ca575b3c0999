using QV.Config;

namespace QV;

/// <summary>As for team heroes, stats are calculated on each access, which also removes the modifiers of ended skills.</summary>
public sealed partial class BattleEnemy
{
    private readonly List<EnemyStatModifier> _mods = [];
    private double _atk;
    private long _def;
    private double _res = 1;

    // Setting a stat changes its base value, and is not recorded in the ledger.
    public double AttackPoints { get => Math.Round(ModifiedStat(_atk, EnemyStat.ATK)); set => _atk = value; }
    public long Defense { get => Util.Round(ModifiedStat(_def, EnemyStat.DEF)); set => _def = value; }
    public double Resistance { get => ModifiedStat(_res, EnemyStat.RES); set => _res = value; }

    public double ModifiedStat(double basevalue, EnemyStat which)
    {
        var formula = new StatFormula();
        for (var i = _mods.Count - 1; i >= 0; i--)
        {
            var mod = _mods[i];
            if (!mod.Owner.Activated)
            {
                _mods.RemoveAt(i);
                Battle?.POWEnemyStatModified(this, mod.Stat, falloff: true, mod.Multiplier, mod.Adder, mod.Stacker, mod.Owner);
            }
            else if (mod.Stat == which) formula.Add(mod.Multiplier, mod.Adder, mod.Stacker);
        }
        return formula.Apply(basevalue);
    }

    public long UnmodifiedStat(EnemyStat which) => which switch
    {
        EnemyStat.DEF => _def,
        EnemyStat.RES => 1,
        EnemyStat.ATK => throw new InvalidOperationException($"{which} is not a whole number: use {nameof(UnmodifiedStatDouble)}"),
        _ => 0,
    };

    public double UnmodifiedStatDouble(EnemyStat which) => which switch
    {
        EnemyStat.ATK => _atk,
        EnemyStat.DEF or EnemyStat.RES => throw new InvalidOperationException($"{which} is a whole number: ask {nameof(UnmodifiedStat)}"),
        _ => 0,
    };

    public void AddModifier(AbstractSkill owner, EnemyStat which, double mult, double addv, double stacker)
    {
        _mods.Add(new(owner, which, mult, addv, stacker));
        Battle?.POWEnemyStatModified(this, which, falloff: false, mult, addv, stacker, owner);
    }

    public void SetEnemyStat(AbstractSkill? owner, EnemyStat which, double directValue, Battle? sourceBattle)
    {
        Battle ??= sourceBattle;
        switch (which)
        {
            case EnemyStat.ATK: _atk = Math.Round(directValue); break;
            case EnemyStat.DEF: _def = Util.Round(directValue); break;
            case EnemyStat.RES: _res = directValue; break;
        }
        Battle?.POWEnemyStatSet(this, which, directValue, owner);
    }
}
