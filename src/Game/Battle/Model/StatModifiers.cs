using QV.Config;

namespace QV;

/// <summary>The change of a team hero's stat while a skill is activated.</summary>
/// <param name="Multiplier">Above 0 a bonus that is added to others, below 0 a reduction; with 0 the stacker counts.</param>
/// <param name="Adder">Added after all factors.</param>
/// <param name="Stacker">A factor that multiplies with others.</param>
public sealed record HeroStatModifier(AbstractSkill Owner, HeroStat Stat, double Multiplier, double Adder, double Stacker = 1);

/// <inheritdoc cref="HeroStatModifier"/>
public sealed record EnemyStatModifier(AbstractSkill Owner, EnemyStat Stat, double Multiplier, double Adder, double Stacker = 1);

/// <summary>Combines the modifiers of a stat.</summary>
internal struct StatFormula()
{
    private double _sum, _bonus, _reduced = 1, _stacked = 1;

    public void Add(double multiplier, double adder, double stacker)
    {
        _sum += adder;
        if (multiplier < 0) _reduced *= Util.Clamp01(multiplier + 1);
        else if (multiplier > 0) _bonus += multiplier;
        else _stacked *= stacker;
    }

    public readonly double Apply(double basevalue) => _sum + _reduced * (_stacked * (_bonus + 1)) * basevalue;
}
