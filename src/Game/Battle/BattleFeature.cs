/*
 * Connects battles to the game through the overrides of Feature: registering puts a factory for
 * hero and defender models into the shared BattleModelSource, and the other two supply a catch-up
 * routine and a first screen.
 */
using System.Collections;
using QV.Config;

namespace QV;

public sealed class BattleFeature : Feature
{
    public override void Register(Vantorial.Engine.World world) => world.Service<BattleModelSource>().Models = new BattleModels();

    public override IEnumerator? CatchUp() => Vantorial.Engine.World.Current.Service<VictoryReport>().Repeat();

    /// <summary>Starts new players in a battle. The main menu opens after they have won it.</summary>
    public override SceneModel? FirstScreen()
    {
        var mission = ConfigManager.Data.TutorialOverrides.Battle1Mission;
        // A mission id that the configuration lacks gives null, just as any other tutorial state
        // does, so no model is created for an unknown mission.
        return TutorialManager.Instance.IsTutorialState(Config_TutorialConstants.main_1_battle1) && ConfigManager.Data.Missions.ContainsKey(mission)
            ? BattleSceneModel.CreateMissionModel(mission, helper: null, groupIndex: 0, teamIndex: 0, scrollsList: [], randomStart: 0, debug: false)
            : null;
    }

    private sealed class BattleModels : IBattleModels
    {
        public ISkillOwner<Skill> CreateTeamHero(Profile.Hero profileHero, List<string> situationIds)
        {
            var hero = new BattleTeamHero(ConfigManager.Data, profileHero, isLeader: false, isHelper: false);
            // The constructor does not receive the situation ids, so this call must come before
            // the hero is returned.
            hero.CreateSkills(situationIds);
            return hero;
        }

        public ISkillOwner<EnemySkill> CreateDefender(Profile.Hero profileHero, List<Profile.Relic> defenderRelics) =>
            new BattleEnemy(ConfigManager.Data, profileHero, defenderRelics);
    }
}
