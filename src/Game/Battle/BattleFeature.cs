using QV.Config;

namespace QV;

public sealed class BattleFeature : Feature
{
    public override void Register(Vantorial.Engine.World world) => world.Service<BattleModelSource>().Models = new BattleModels();

    private sealed class BattleModels : IBattleModels
    {
        public ISkillOwner<Skill> CreateTeamHero(Profile.Hero profileHero, List<string> situationIds)
        {
            var hero = new BattleTeamHero(profileHero, isLeader: false, isHelper: false);
            hero.CreateSkills(situationIds);
            return hero;
        }

        public ISkillOwner<EnemySkill> CreateDefender(Profile.Hero profileHero, List<Profile.Relic> defenderRelics) => new BattleEnemy(profileHero, defenderRelics);
    }
}
