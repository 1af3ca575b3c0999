using QV.Config;
using static QV.Config.SkillEffectType;

namespace QV.Tests;

public sealed class EffectTableTests : SkillBattle
{
    [Fact]
    public void Every_type_of_effect_is_bound_once_on_both_sides()
    {
        Begin();
        var all = Enum.GetValues<SkillEffectType>().Where(type => type != UnusedEnumSize).Order();
        Assert.Equal(all, Controller.HeroSkills.BoundTypes.Order());
        Assert.Equal(all, Controller.EnemySkills.BoundTypes.Order());
    }
}
