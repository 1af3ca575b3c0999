using QV.Config;

namespace QV.Tests;

/// <summary>The game's own heroes and enemies in a small battle.</summary>
public class CastTests
{
    [Fact]
    public void Every_hero_fires_its_active_skill_after_as_many_gems_as_it_says()
    {
        using var content = new TestBattle();
        foreach (var (id, kind) in content.Data.Heroes.Where(entry => !entry.Value.HideInUi))
        {
            using var test = new TestBattle();
            test.AddGameHeroes(10, id);
            test.AddEnemy("foe");
            test.AddEnemy("other");
            var (battle, skill) = (test.EnterWave().Battle, test.Hero.ActiveSkill!);
            foreach (var heroSkill in test.Hero.Skills) heroSkill.Initialize();
            var board = new MatchBoard(battle.BoardConfig);
            battle.SetMatchBoard(board);
            new BoardSwapController(board).FillPlayableBoard();

            var matches = 0;
            while (skill.Charge(new MatchGroup(board, kind.AffinityId, BitField128.MaskRow(board.NumCols, 0, 0, 3))) && matches < 20) matches++;
            Assert.Equal((id, (int)Math.Ceiling(1 / (3 * test.Hero.ChargePerGem) - 1e-9)), (id, matches));
            Assert.True(skill.TryTrigger(new(SkillTriggerType.HeroTap, battle.Formulas)), id);
            Assert.NotEmpty(skill.GetBattleActivations());
            foreach (var effect in skill.Skill.SkillEffects!.Where(effect => effect.Type is SkillEffectType.NewSkill or SkillEffectType.SubSkill))
            {
                using var context = battle.Formulas.Push(skill);
                Assert.All(skill.CreateSubSkills(effect),
                    subSkill => Assert.True(subSkill.CanTrigger(battle, new(SkillTriggerType.OnInstance, battle.Formulas))
                        || subSkill.SkillId == "second_rocket", subSkill.SkillId));
            }
        }
    }

    [Fact]
    public void All_missions_can_be_fought()
    {
        using var test = new TestBattle();
        test.AddGameHeroes(5, "r2_fire_warden", "r1_earth_nomad");
        foreach (var chunk in test.Data.Enemies.Keys.Order().Chunk(5)) test.AddWave(chunk);
        _ = test.Battle;
        foreach (var mission in test.Data.Missions.Values)
        {
            var battle = Battle.CreateBattle(mission, test.Model);
            Assert.Equal(mission.EnemySkills, battle.MissionProxyEnemy.Skills.Select(skill => skill.SkillDesc));
            battle.CleanUp();
        }
    }
}
