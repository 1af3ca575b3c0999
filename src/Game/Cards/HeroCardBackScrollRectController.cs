using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists a hero's further skills on the back of the card, and the missions that drop the hero.</summary>
public sealed class HeroCardBackScrollRectController : HeroCardElement, IStaticLocalizer
{
    public static readonly LocalizedString SKILL_COUNTER_PREFIX = LocalizedString.Create("SKILL_COUNTER_PREFIX", "Counter Skill: ");

    private ObjectPool? _skills, _missions;

    /// <summary>The parent of the rows.</summary>
    [Set] public required SceneObject Content { get; init; }

    /// <summary>Shown above the missions, where there are any.</summary>
    [Set] public required SceneObject MissionListHeader { get; init; }

    [Set] public bool ForceHideMissionList { get; set; }

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor)
    {
        _skills ??= ObjectPool.Of("cards/heroBackSkill", Content);
        _missions ??= ObjectPool.Of("map/goToMission", Content);
        _skills.Reset(reparent: false, destroyAliveObjects: true);
        _missions.Reset(reparent: false, destroyAliveObjects: true);
        if (hero is { IsDisplayUnknown: false })
        {
            var kind = hero.ConfigHero;
            foreach (var skill in kind.EventSkills.Concat(kind.AdditionalSkills)) AddSkill(hero, skill, "", source);
            foreach (var skill in kind.CounterSkills) AddSkill(hero, skill, $"{SKILL_COUNTER_PREFIX}", source);
        }
        var missions = ForceHideMissionList || hero is null ? [] : MissionsWith(hero.ConfigHeroId);
        MissionListHeader.Active = missions.Count > 0;
        MissionListHeader.SiblingIndex = Content.Children.Count - 1;
        foreach (var mission in missions) AddMission(mission);
    }

    /// <summary>Returns where the player can still win the hero. Prizes of first victories come only once.</summary>
    private static List<Mission> MissionsWith(string configHeroId) =>
        [.. from id in ConfigManager.Data.HeroMissionIdsLookup.GetValueOrDefault(configHeroId)?.MissionIds ?? []
            let mission = ConfigManager.Data.Missions.GetValueOrDefault(id)
            where mission is { DisplayOrder: >= 0 }
                && (!mission.PlayerClearedMission() || (!mission.NonReplayable && mission.FeaturedRewardIds?.Contains(configHeroId) == true))
            select mission];

    private void AddSkill(Profile.Hero hero, Skill skill, string prefix, Component source)
    {
        if (skill.HideInUi) return;
        var row = _skills!.SpawnObject();
        foreach (var name in row.GetAllBelow<SkillUiDisplay>(inactiveToo: true)) name.Prefix = prefix;
        row.Need<SkillUi>().Setup(skill, source);
        // With the values of this hero, instead of general ones.
        row.NeedBelow<SkillUiDescription>(inactiveToo: true).Object.Need<Label>().Text = SkillGrowth.Describe(hero, skill);
        row.SiblingIndex = Content.Children.Count - 1;
    }

    private void AddMission(Mission mission)
    {
        var row = _missions!.SpawnObject();
        row.Need<GoToMissionButton>().Setup(mission.MissionId);
        row.Need<DarkenButton>().Setup(_ => PlayerUtils.EnterMissionFlowIfAllowed(mission.MissionId, Scene.HeroDetails, () => MissionFlow.Prepare(mission)));
        row.SiblingIndex = Content.Children.Count - 1;
    }
}
