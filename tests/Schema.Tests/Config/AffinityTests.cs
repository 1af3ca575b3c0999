using QV.Config;
using static QV.Config.AffinityID;

namespace Vantorial.Schema.Tests;

public class AffinityTests
{
    [Theory]
    [InlineData(Fire, Earth, 1.5)]
    [InlineData(Fire, Water, 1)]
    [InlineData(Fire, Clear, 0)]
    [InlineData(Clear, Fire, 0)]
    [InlineData(Clear, Clear, 0)]
    public void Damage_depends_on_both_affinities_and_the_first_entry_applies(AffinityID attacker, AffinityID target, float multiplier)
    {
        var cast = new SmallCast();
        cast.Data.AffinityRelationships[Fire] = [new(Fire, Earth, 1.5), new(Fire, Earth, 9)];
        cast.Start();
        cast.Start();
        Assert.Equal(multiplier, cast.Data.AffinityDamageMultiplierAgainst(attacker, target));
    }

    [Fact]
    public void Skills_use_gems_of_one_affinity_or_of_all_except_one()
    {
        var data = new Data();
        Assert.Equal([Dark, Light, Earth, Fire, Water, Health], data.AffinitySet(Any, Any));
        Assert.Equal([Dark, Light, Earth, Fire, Health], data.AffinitySet(Water, Any));
        Assert.Equal([Fire], data.AffinitySet(Water, Fire));
        Assert.Same(data.AffinitySet(Water, Fire), data.AffinitySet(Water, Fire));
    }
}
