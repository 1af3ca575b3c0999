using System.Reflection;
using QV.Config;
using static QV.Config.SkillEffectType;

namespace QV.Tests;

/// <summary>Nothing that content can ask of a skill is left without an answer.</summary>
public sealed class EffectTableTests : SkillBattle
{
    private static IEnumerable<SkillEffectType> AllTypes => Enum.GetValues<SkillEffectType>().Where(type => type != UnusedEnumSize).Order();

    [Fact]
    public void Every_type_of_effect_is_carried_out_on_both_sides()
    {
        Begin();
        Assert.Equal(AllTypes, Controller.HeroSkills.BoundTypes.Order());
        Assert.Equal(AllTypes, Controller.EnemySkills.BoundTypes.Order());
    }

    [Fact]
    public void Both_kinds_of_skills_know_every_type_of_effect()
    {
        HeroSkill("hero", SkillTriggerType.NewGame);
        FoeSkill("foe", EnemySkillTriggerType.NewGame);
        Begin();
        foreach (var skill in (AbstractSkill[])[Give(Ann, "hero"), Give(Enemies[0], "foe")])
        {
            var map = skill.GetType().GetMethod("GetEffectMap", BindingFlags.Instance | BindingFlags.NonPublic)!.Invoke(skill, null);
            Assert.Equal(AllTypes, ((IReadOnlyDictionary<SkillEffectType, SkillEffectImp>)map!).Keys.Order());
        }
    }

    /// <summary>"cr12" is a tile, "bcr12" the tiles around it too, "c1" a column and "r2" a row.</summary>
    [Fact]
    public void Every_pattern_reaches_the_tiles_in_its_name()
    {
        var board = new MatchBoard(PlainGems.MakeConfig(7, 5));
        board.FillInitialBoard();
        foreach (var pattern in Enum.GetValues<TargetPattern>())
        {
            var name = $"{pattern}";
            // They only mark where each kind begins.
            if (name is "box" or "ch" or "rh") continue;
            var (x, y) = name.Length > 3 ? (name[^2] - '0', name[^1] - '0') : (name[^1] - '0', name[^1] - '0');
            var expected = board.Coords().Where(at => name switch
            {
                "cr" => true,
                ['b', ..] => Math.Abs(at.X - x) <= 1 && Math.Abs(at.Y - y) <= 1,
                ['c', 'r', ..] => (at.X, at.Y) == (x, y),
                ['c', ..] => at.X == x,
                _ => at.Y == y,
            });
            Assert.Equal(expected.Order(Comparer<BoardCoord>.Create((one, other) => (one.X, one.Y).CompareTo((other.X, other.Y)))),
                board.GetBoardGems(AffinityID.Any, pattern, false).Select(gem => gem.Coord).OrderBy(at => (at.X, at.Y)));
        }
    }
}
