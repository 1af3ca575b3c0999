using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The operations of a battle's screen that show skills, beyond the events that views observe.</summary>
public interface ISkillScreen
{
    /// <summary>Shows the card of the skill's relic or scroll beside the board, after earlier ones.</summary>
    void AnimateGearSkillAnnounce(BattleHeroSkill skill, SkillEffect effect);

    /// <summary>Plays a callout with the skill's texts over the board.</summary>
    IEnumerator PlayCallout(AbstractSkill skill, Asset asset);

    /// <summary>Returns the parent for an icon of the effect, or null.</summary>
    SceneObject? FindIconContainer(SkillEffect effect, BattleTeamHero? hero, BattleEnemy? enemy);

    /// <summary>Returns a preloaded picture, or null.</summary>
    Picture? FindPicture(Asset? asset);
}
