using System.Reflection;
using QV.Config;
using static QV.Config.SkillEffectType;

namespace QV.Tests;

/// <summary>Tests that all effect types of the content are implemented.</summary>
public sealed class EffectTableTests : SkillBattle
{
    private static IEnumerable<SkillEffectType> AllTypes => Enum.GetValues<SkillEffectType>().Where(type => type != UnusedEnumSize).Order();

    [Fact]
    public void Every_effect_type_is_implemented_for_heroes_and_enemies()
    {
        Begin();
        Assert.Equal(AllTypes, Controller.HeroSkills.BoundTypes.Order());
        Assert.Equal(AllTypes, Controller.EnemySkills.BoundTypes.Order());
    }

    [Fact]
    public void Hero_and_enemy_skills_support_every_effect_type()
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
    public void Every_pattern_covers_the_tiles_in_its_name()
    {
        var board = new MatchBoard(PlainGems.MakeConfig(7, 5));
        board.FillInitialBoard();
        foreach (var pattern in Enum.GetValues<TargetPattern>())
        {
            var name = $"{pattern}";
            // These names only separate groups.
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
