using QV.Config;

namespace QV;

/// <summary>Stats are calculated on each access, which also removes the modifiers of ended skills.</summary>
public partial class BattleTeamHero
{
    private readonly List<HeroStatModifier> _mods = [];
    private double _atk, _hp;
    private long _rcv;
    private double _res = 1;
    private double _cpg, _cpd, _cps;

    // Setting a stat changes its base value, and is not recorded in the ledger.
    public double AttackPoints { get => GetModifiedStat(HeroStat.ATK); set => _atk = value; }
    public double HealthPoints { get => GetModifiedStat(HeroStat.HP); set => _hp = value; }
    public long HealthRecoveryPoints { get => Util.Round(ModifiedStat(_rcv, HeroStat.RCV)); set => _rcv = value; }
    public double Resistance { get => ModifiedStat(_res, HeroStat.RES); set => _res = value; }

    /// <summary>The charge of the active skill for each matched gem; 1 is a full charge.</summary>
    public double ChargePerGem { get => ModifiedStat(_cpg, HeroStat.CPG); set => _cpg = value; }
    public double ChargePerDamage { get => ModifiedStat(_cpd, HeroStat.CPD); set => _cpd = value; }
    public double ChargePerSkill { get => ModifiedStat(_cps, HeroStat.CPS); set => _cps = value; }

    /// <summary>The factor of all attack modifiers; 1 for members without any attack.</summary>
    public double AttackStatMultiple => _atk == 0 ? 1 : (float)AttackPoints / (float)_atk;

    public void ResetStats()
    {
        if (ProfileHero is not { ConfigHero: { } kind } hero) return;
        _atk = kind.AttackAtLevel(hero.Level, hero.AwakeningLevel);
        _hp = kind.HealthAtLevel(hero.Level, hero.AwakeningLevel);
        _rcv = kind.RecoveryAtLevel(hero.Level, hero.AwakeningLevel);
    }

    public double ModifiedStat(double basevalue, HeroStat which)
    {
        var formula = new StatFormula();
        for (var i = _mods.Count - 1; i >= 0; i--)
        {
            var mod = _mods[i];
            if (!mod.Owner.Activated) FallOff(i);
            else if (mod.Stat == which) formula.Add(mod.Multiplier, mod.Adder, mod.Stacker);
        }
        return formula.Apply(basevalue);
    }

    public double GetModifiedStat(HeroStat which) => which switch
    {
        HeroStat.ATK or HeroStat.HP => Math.Round(ModifiedStat(UnmodifiedStatDouble(which), which)),
        HeroStat.RES => Resistance,
        HeroStat.CPG => ChargePerGem,
        HeroStat.CPD => ChargePerDamage,
        HeroStat.CPS => ChargePerSkill,
        _ => Math.Round(ModifiedStat(UnmodifiedStat(which), which)),
    };

    public long UnmodifiedStat(HeroStat which) => which switch
    {
        HeroStat.RCV => _rcv,
        HeroStat.RES => 1,
        HeroStat.ATK or HeroStat.HP => throw new InvalidOperationException($"{which} is not a whole number: use {nameof(UnmodifiedStatDouble)}"),
        _ => 0,
    };

    public double UnmodifiedStatDouble(HeroStat which) => which switch
    {
        HeroStat.ATK => _atk,
        HeroStat.HP => _hp,
        HeroStat.NULL => 0,
        _ => throw new InvalidOperationException($"{which} is a whole number: ask {nameof(UnmodifiedStat)}"),
    };

    /// <summary>The newest first.</summary>
    public List<HeroStatModifier> GetMods(HeroStat which)
    {
        var mods = new List<HeroStatModifier>();
        for (var i = _mods.Count - 1; i >= 0; i--)
        {
            if (!_mods[i].Owner.Activated) FallOff(i);
            else if (_mods[i].Stat == which) mods.Add(_mods[i]);
        }
        return mods;
    }

    public void AddModifier(AbstractSkill owner, HeroStat which, double mult, double addv, double stackmult, Battle? sourceBattle)
    {
        Battle ??= sourceBattle;
        _mods.Add(new(owner, which, mult, addv, stackmult));
        Battle?.POWHeroStatModified(this, which, falloff: false, mult, addv, stackmult, owner);
        if (which == HeroStat.RCV) Battle?.InvalidateTeamRCV();
    }

    public void SetHeroStat(AbstractSkill? owner, HeroStat which, double directValue, Battle? sourceBattle)
    {
        Battle ??= sourceBattle;
        switch (which)
        {
            case HeroStat.ATK: _atk = Math.Round(directValue); break;
            case HeroStat.HP: _hp = Math.Round(directValue); break;
            case HeroStat.RCV: _rcv = Util.Round(directValue); break;
            case HeroStat.RES: _res = directValue; break;
            case HeroStat.CPG: _cpg = directValue; break;
            case HeroStat.CPD: _cpd = directValue; break;
            case HeroStat.CPS: _cps = directValue; break;
        }
        Battle?.POWHeroStatSet(this, which, directValue, owner);
        if (which == HeroStat.RCV) Battle?.InvalidateTeamRCV();
    }

    private void FallOff(int at)
    {
        var mod = _mods[at];
        _mods.RemoveAt(at);
        Battle?.POWHeroStatModified(this, mod.Stat, falloff: true, mod.Multiplier, mod.Adder, mod.Stacker, mod.Owner);
        if (mod.Stat == HeroStat.RCV) Battle?.InvalidateTeamRCV();
    }
}
