using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the skills that a hero or an enemy has: their effects, and the status icons that these leave on the screen.
/// </summary>
public abstract class BattleSkillView : Component
{
    private readonly OrderedMap<AbstractSkill, List<SkillFXView>> _skillFXInstances = [];

    /// <summary>Oldest first.</summary>
    private readonly OrderedMap<AbstractSkill, List<SceneObject>> _skillIcons = [];

    public BattleView? BattleView { get; set; }

    /// <summary>The affinity of the skill whose effects were created last.</summary>
    public AffinityID AffinityId { get; set; }

    // --- Effects of a skill

    public void CreateSkillFX(AbstractSkill skill)
    {
        AffinityId = skill.SkillAffinity;
        RetireSkillFX(skill);
        var views = _skillFXInstances[skill] = [];
        foreach (var asset in skill.SkillDesc.Assets)
        {
            if (BattleController.Instance.Live()?.Scene?.GetFromPreloadCache<ObjectTemplate>(asset.GetAssetPath()) is not { } template) continue;
            var effect = template.Make(Object);
            if (!effect.Active)
            {
                // This template is only for statuses of gems. The board copies its parts.
                effect.Destroy();
                continue;
            }
            var view = effect.Need<SkillFXView>();
            view.Set("heroView", Object);
            views.Add(view);
            foreach (var part in effect.GetAllBelow<SkillAffinityView>(inactiveToo: true)) part.SetAffinity(AffinityId);
        }
    }

    public void RetireSkillFX(AbstractSkill skill)
    {
        if (!_skillFXInstances.Remove(skill, out var views)) return;
        for (var i = views.Count - 1; i >= 0; i--)
            if (views[i].IsAlive()) views[i].Object.Destroy();
    }

    public void ClearSkillFX()
    {
        foreach (var skill in _skillFXInstances.Keys.ToList()) RetireSkillFX(skill);
    }

    /// <summary>Removes all effects and status icons.</summary>
    public void CleanUp()
    {
        ClearSkillFX();
        foreach (var icons in _skillIcons.Values) DestroyIcons(icons);
    }

    /// <summary>Returns the newest status icon of the first skill that has one, or null.</summary>
    /// <param name="place">The parent of the icon. Null for any.</param>
    public SceneObject? GetIcon(SceneObject? place = null) =>
        _skillIcons.Values.Select(icons => icons.FindLast(icon => icon.IsAlive() && (!place.IsAlive() || icon.Parent == place)))
            .FirstOrDefault(static icon => icon is not null);

    /// <summary>Returns the effects of a skill, or null if it has none.</summary>
    protected List<SkillFXView>? FindEffects(AbstractSkill skill) => _skillFXInstances.TryGetValue(skill, out var views) && views.Count > 0 ? views : null;

    /// <summary>Updates the status icons of a skill immediately. Those of a skill that has ended disappear.</summary>
    public void UpdateIcons(AbstractSkill skill)
    {
        if (!_skillIcons.TryGetValue(skill, out var icons)) return;
        foreach (var icon in icons)
            if (icon.IsAlive() && icon.GetBelow<SkillStatusIcon>() is { } status) status.LateUpdate();
    }

    protected void RemoveIcons(AbstractSkill skill)
    {
        if (_skillIcons.Remove(skill, out var icons)) DestroyIcons(icons);
    }

    private static void DestroyIcons(List<SceneObject> icons)
    {
        for (var i = icons.Count - 1; i >= 0; i--)
            if (icons[i].IsAlive()) icons[i].Destroy();
    }

    // --- Events

    /// <summary>Plays an event on all effects of a skill and waits for them. An icon that appears belongs to the skill.</summary>
    /// <param name="info">The data of the event. The icon is added to it.</param>
    public IEnumerator SkillFXEvent(AbstractSkill skill, Dictionary<string, object?> info, OrderedMap<BattleEnemy, BattleEnemyView> enemyViews)
    {
        if (FindEffects(skill) is null) yield break;
        var routines = new List<Routine>();
        DispatchSkillEvent(skill, info, routines, (string)info["eventname"]!, enemyViews);
        foreach (var wait in routines) yield return wait;
        if ((info.GetValueOrDefault("Icon") as SceneObject).Live() is { } icon) RecordIcon(skill, icon);
    }

    /// <summary>Starts the event on each effect that supports it.</summary>
    public void DispatchSkillEvent(
        AbstractSkill skill, Dictionary<string, object?> info, List<Routine> routines, string eventName, OrderedMap<BattleEnemy, BattleEnemyView> enemyViews)
    {
        foreach (var view in FindEffects(skill) ?? [])
        {
            if (!view.IsAlive() || !view.HasEvent(eventName)) continue;
            PrepareStatus(skill, info, view);
            if (info.GetValueOrDefault("enemies") is List<BattleEnemy> enemies)
                SetTargets(view, "enemyView", enemies.ConvertAll(enemy => enemyViews.TryGetValue(enemy, out var target) ? target.Live()?.Object : null));
            if (info.GetValueOrDefault("heroes") is List<BattleTeamHero> heroes)
            {
                SetTargets(view, "heroView", heroes.ConvertAll(static hero =>
                    BattleController.Instance.Live()?.BattleTeamView.Live()?.GetTeamHeroView(hero).Live()?.Object));
                if (heroes is [var only]) view.Set("affinity", $"{only.AffinityId}");
            }
            view.Set("Container", info.GetValueOrDefault("Container"));
            view.Set("Icon", info.GetValueOrDefault("Icon"));
            view.Object.SendDown("SetColor", AffinityId.GetBaseColor());
            this.Launch(view.SkillFXEvent(eventName, info), routines);
        }
    }

    /// <summary>Sets the targets in the state machines. A single target is used by all; otherwise each machine gets its own.</summary>
    private static void SetTargets(SkillFXView view, string variable, List<SceneObject?> targets)
    {
        if (targets is [var only]) view.Set(variable, only);
        else if (targets.OfType<SceneObject>().ToList() is { Count: > 0 } aliveTargets) view.Map(variable, aliveTargets);
    }

    private static void PrepareStatus(AbstractSkill skill, Dictionary<string, object?> info, SkillFXView view)
    {
        if (view.Object.GetBelow<SkillStatus>(inactiveToo: true) is { } status) SkillStatus.Prepare(status, skill, info);
    }

    private void RecordIcon(AbstractSkill skill, SceneObject icon)
    {
        if (!_skillIcons.TryGetValue(skill, out var icons)) _skillIcons[skill] = icons = [];
        if (icons.Contains(icon)) return;
        icons.Add(icon);
        foreach (var status in icon.GetAllBelow<SkillStatus>(inactiveToo: true))
        {
            if (status.Skill is not null && status.Skill != skill) continue;
            status.Skill = skill;
            BattleView.Live()?.ConfigureIcon(status.Object);
        }
    }
}
