using QV.Config;
using static QV.Config.AffinityID;

namespace QV.Tests;

public class TileDistributionTests
{
    private readonly Skill _skill = new();

    [Fact]
    public void Affinities_are_drawn_in_proportion_to_their_weights()
    {
        for (var seed = 0; seed < 50; seed++)
        {
            var drawn = Make([1, 1, 2], seed).NextNAffinities(4);
            Assert.Equal([Fire, Earth, Water, Water], drawn.Order());
            Assert.Equal(7, Make([1, 1, 2], seed).NextNAffinities(7).Count);
        }
    }

    [Theory]
    [InlineData(0.25, -0.5, -0.5)]
    [InlineData(0, -2, 0)]
    [InlineData(2.5, 0.5, 1)]
    [InlineData(1, -0.5, 1)]
    public void Skills_change_the_frequency_of_an_affinity(double weight, float one, float other)
    {
        var distribution = Make([1, 1]);
        foreach (var multiplier in (float[])[one, other]) distribution.AddModifier(new(_skill, Fire, multiplier));
        distribution.NextAffinity();
        Assert.Equal(1 + weight, distribution.ValueSum, 5);
        _skill.Activated = false;
        distribution.NextAffinity();
        Assert.Equal(2, distribution.ValueSum);
    }

    [Fact]
    public void A_modifier_for_two_gems_ends_with_the_second()
    {
        var distribution = Make([1]);
        distribution.AddModifier(new(_skill, Fire, 1, gemLimit: 2));
        distribution.NextNAffinities(2);
        Assert.Equal(2, distribution.ValueSum);
        distribution.NextNAffinities(1);
        Assert.Equal(1, distribution.ValueSum);
    }

    [Fact]
    public void Skills_can_not_remove_the_last_affinity()
    {
        var distribution = Make([1, 1]);
        distribution.AddModifier(new(_skill, Fire, -1));
        Assert.Equal([Earth, Earth], distribution.NextNAffinities(2));
        distribution.AddModifier(new(_skill, Earth, -1));
        Assert.Equal([Fire, Earth], distribution.NextNAffinities(2).Order());
    }

    [Theory]
    [InlineData(Fire, Water)]
    [InlineData(Water, Earth)]
    [InlineData(Earth, Fire)]
    [InlineData(Light, Fire)]
    public void The_next_likelier_affinity_after_the_likeliest_is_the_least_likely(AffinityID affinity, AffinityID next) =>
        Assert.Equal(next, Make([1, 3, 2, 0]).NextHigherProbableAffinity(affinity));

    private static TileDistribution Make(double[] weights, int seed = 1) => TileDistribution.FromPercentages(weights, new Random(seed));

    private sealed class Skill : IBoardEffectSource
    {
        public bool Activated { get; set; } = true;
        public bool IsOfAnyType(IReadOnlyCollection<string> skillTypes) => false;
        public double ValueOf(SkillEffect effect) => 0;
    }
}
