using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>What a battle's screen shows of skills, beyond the events that views observe.</summary>
public interface ISkillScreen
{
    /// <summary>Shows the card of the skill's relic or scroll beside the board, after those that are there already.</summary>
    void AnimateGearSkillAnnounce(BattleHeroSkill skill, SkillEffect effect);

    /// <summary>Plays a callout with the skill's texts over the board.</summary>
    IEnumerator PlayCallout(AbstractSkill skill, Asset asset);

    /// <summary>Where an icon of that effect goes, or null.</summary>
    SceneObject? FindIconContainer(SkillEffect effect, BattleTeamHero? hero, BattleEnemy? enemy);

    /// <summary>A picture that was loaded before the battle began, or null.</summary>
    Picture? FindPicture(Asset? asset);
}
