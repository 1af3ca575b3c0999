using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed partial class BattleView
{
    private const float KeepOnPageTime = 0.3f;

    /// <summary>The width in units that announcements may have even if enemies are close together.</summary>
    private const float LeastAnnouncement = 96;

    /// <summary>The minimum distance in units from the lower edge of the stage, where enemies have their displays.</summary>
    private const float AnnouncementMargin = 104;

    private readonly Dictionary<BattleEnemySkill, BattleEnemySkillView> _enemySkillViews = [];

    /// <summary>The announcements over cards, and over enemies: where each is centred on the page, and its row, counted from the lowest.</summary>
    private readonly List<(EnemySkillAnnounce Announcement, float X, int Row)> _heroAnnouncements = [], _enemyAnnouncements = [];

    // The templates of announcements. They handle SetText and SetAffinityMaterial, and remove themselves.
    [Set] public ObjectTemplate? HeroAnnounceTemplate { get; set; }
    [Set] public ObjectTemplate? EnemyAnnounceTemplate { get; set; }

    // --- Reactions to skills

    /// <summary>Enemies only react to skills without another target.</summary>
    public IEnumerator? GamerSkillActivated(BattleHeroSkill skill)
    {
        foreach (var view in LivingViews())
            if ((skill.LastTarget is null || skill.LastTarget == view.Enemy) && (!skill.HasEnemyTarget || skill.EnemyTarget == view.Enemy))
                view.SkillActivated();
        return null;
    }

    public IEnumerator? EnemySkillActivated(BattleEnemySkill skill)
    {
        foreach (var view in LivingViews()) view.SkillActivated();
        return null;
    }

    // --- Announcements

    /// <summary>Shows the name of the skill over its hero's card.</summary>
    public IEnumerator? AnnounceSkill(BattleHeroSkill skill, SkillEffect effect)
    {
        if (HeroAnnounceTemplate is null || TeamView.Live()?.GetTeamHeroView(skill.Owner).Live() is not { } card) return null;
        var announcement = AnnounceOver(card, HeroAnnounceTemplate);
        var affinity = skill.GetSkillAffinity(effect);
        Announce(announcement, TextOf(skill, effect), affinity == AffinityID.Any ? skill.OwnerAffinity : affinity);
        if (announcement.Get<EnemySkillAnnounce>() is { } sign) PlaceAboveOthers(sign, _heroAnnouncements);
        KeepOnPage(announcement);
        return card.AnnounceBounce(announcement);
    }

    /// <summary>Shows the name of the skill over its enemy. Skills that were not activated in this turn and those of dead enemies are not announced.</summary>
    public IEnumerator? FXEnemySkillAnnounce(BattleEnemySkill skill, SkillEffect effect)
    {
        if (skill.Owner is not { CurrentHealthPoints: > 0 } owner || !skill.ActivatedThisTurn) return null;
        if (FindView(owner) is not { } view) return null;
        if (EnemyAnnounceTemplate is { } template)
        {
            var announcement = template.Make(HudView.Numbers);
            // Behind the damage numbers, which are shorter.
            announcement.SiblingIndex = 0;
            var place = HudView.PlaceOf(BattleCamera.WorldToScreen(view.GetFocusWorld()).XY());
            announcement.Transform.LocalPosition = new(place.X, MathF.Max(place.Y, HudView.Numbers.Rect.Box.Bottom + AnnouncementMargin), 0);
            var sign = announcement.Get<EnemySkillAnnounce>();
            if (sign.IsAlive()) sign.MostWidth = Math.Clamp(view.Room, LeastAnnouncement, sign.MostWidth);
            Announce(announcement, TextOf(skill, effect), skill.GetSkillAffinity(effect));
            if (sign.IsAlive()) PlaceAboveOthers(sign, _enemyAnnouncements);
            KeepOnPage(announcement);
        }
        return _enemySkillViews.TryGetValue(skill, out var skillView) ? skillView.SkillFXAnnounce() : null;
    }

    /// <summary>Shows a text over the leader's card, for debugging.</summary>
    public IEnumerator? DebugAnnounce(string text)
    {
        if (TeamView.Live()?.GetLeaderView().Live() is not { } leader)
        {
            World.Log.Warning("No HeroView to announce from!");
            return null;
        }
        if (HeroAnnounceTemplate is null) return null;
        var announcement = AnnounceOver(leader, HeroAnnounceTemplate);
        announcement.SendDown("SetText", text);
        return leader.AnnounceBounce(announcement);
    }

    /// <summary>Adds the announcement to the page, since the next card would partly cover it.</summary>
    private SceneObject AnnounceOver(BattleTeamHeroView card, ObjectTemplate template)
    {
        var announcement = template.Make(HudView.Numbers);
        if (TeamView.Live() is { } team)
            announcement.Transform.LocalPosition = new(HudView.PlaceOf(team.TeamCamera.WorldToScreen(card.Transform.Position).XY()), 0);
        return announcement;
    }

    private static string TextOf(AbstractSkill skill, SkillEffect effect) =>
        effect.Announce?.LocalizedValue is { Length: > 0 } text ? text : skill.Display;

    private static void Announce(SceneObject announcement, string text, AffinityID affinity)
    {
        announcement.SendDown("SetText", text);
        announcement.SendDown("SetAffinityMaterial", affinity);
    }

    /// <summary>Moves an announcement up to the first row where it doesn't cover another one.</summary>
    private void PlaceAboveOthers(EnemySkillAnnounce announcement, List<(EnemySkillAnnounce Announcement, float X, int Row)> others)
    {
        others.RemoveAll(static shown => !shown.Announcement.IsAlive());
        var (x, row, ribbon) = (announcement.Transform.LocalPosition.X + DistanceToPage(announcement.Object), 0, announcement.Ribbon);
        while (others.Exists(shown => shown.Row == row && MathF.Abs(shown.X - x) < (shown.Announcement.Ribbon.Width + ribbon.Width) / 2)) row++;
        announcement.Transform.LocalPosition += new Vector3(0, row * ribbon.Height, 0);
        others.Add((announcement, x, row));
    }

    /// <summary>Moves an announcement inwards until all of it is visible.</summary>
    private void KeepOnPage(SceneObject announcement)
    {
        if (DistanceToPage(announcement) is not 0 and var distance)
            announcement.Rect.MoveTo(announcement.Rect.AnchoredPosition + new Vector2(distance, 0), KeepOnPageTime, Ease.Out);
    }

    /// <summary>Returns how far to the right an announcement has to move until all of it is visible. Negative to the left.</summary>
    private float DistanceToPage(SceneObject announcement)
    {
        var (left, right) = (0f, 0f);
        foreach (var part in announcement.GetAllBelow<Drawable>())
        {
            if (part.Transform is not LayoutRect rect) continue;
            left = Math.Min(left, World.Renderer.ToScreen(rect, new(rect.Box.Left, 0)).X / World.Screen.Scale);
            right = Math.Max(right, World.Renderer.ToScreen(rect, new(rect.Box.Right, 0)).X / World.Screen.Scale - Screen.CanvasWidth);
        }
        return left < 0 ? -left : -right;
    }

    // --- Effects of enemy skills

    public IEnumerator? CreateEnemySkillView(BattleEnemySkill skill)
    {
        if (skill.Owner is not { } owner || _enemySkillViews.ContainsKey(skill)) return null;
        var parent = FindView(owner) is { } view ? view.Object.Parent! : Container;
        // The object needs a layout, since its status icons are copied to pages.
        var skillView = new SceneObject($"{owner.Enemy.EnemyId}.{skill.SkillId}", parent, layout: true).Add<BattleEnemySkillView>();
        skillView.Setup(skill, this);
        _enemySkillViews[skill] = skillView;
        return null;
    }

    public void CleanUpEnemySkillView(BattleEnemySkill skill)
    {
        if (!_enemySkillViews.Remove(skill, out var view) || !view.IsAlive()) return;
        view.CleanUp();
        view.Object.Destroy();
    }

    /// <summary>Returns the newest status icon of the skill, or of its nearest ancestor.</summary>
    /// <param name="place">The parent of the icon. Null for any.</param>
    public SceneObject? GetIconForEnemySkill(BattleEnemySkill skill, SceneObject? place = null)
    {
        for (var at = skill; at is not null && _enemySkillViews.TryGetValue(at, out var view); at = at.Parent as BattleEnemySkill)
            if (view.GetIcon(place) is { } icon) return icon;
        return null;
    }

    /// <param name="info">The controller's data of the event. Views and later events can read values that are added here.</param>
    public IEnumerator? FXEnemySkillEvent(BattleEnemySkill skill, Dictionary<string, object?> info) =>
        _enemySkillViews.ContainsKey(skill) ? PlaySkillEvent(skill, info) : null;

    public IEnumerator? EnemyLoadSkeleton(BattleEnemy target, HeroAsset? asset)
    {
        if (FindView(target) is not { } view) return null;
        if (asset is null) view.PopSkeleton();
        else if (asset.HeroId == target.Enemy.HeroAsset.HeroId) view.RevertSkeleton();
        else view.LoadSkeleton(asset);
        return null;
    }

    private IEnumerator PlaySkillEvent(BattleEnemySkill skill, Dictionary<string, object?> info)
    {
        if (!_enemySkillViews.TryGetValue(skill, out var view)) yield break;
        info["skill"] = view;
        // A skill can have an icon in each place, such as one for every hero.
        if (!info.ContainsKey("Icon")) info["Icon"] = GetIconForEnemySkill(skill, info.GetValueOrDefault("Container") as SceneObject);
        var target = ConfigManager.Data.Settings.RootSkillEventDispatch && info.ContainsKey("proxy") ? skill.GetRoot() : skill;
        yield return view.SkillFXEvent(target, info, _enemyViews);
        if (info.GetValueOrDefault("eventname") is not ("Deactivate" or "Dispel")) yield break;
        // Icons check once a frame whether their skill has ended, so they would stay if it starts again before.
        view.UpdateIcons(skill);
        foreach (var child in skill.Children.OfType<BattleEnemySkill>().ToList())
        {
            yield return PlaySkillEvent(child, info);
            if (skill.IsSubSkill) CleanUpEnemySkillView(child);
        }
        if (skill.IsInstance) CleanUpEnemySkillView(skill);
        skill.Children.Clear();
    }

    private void CreateSkillViews(List<BattleEnemy> enemies)
    {
        foreach (var skill in enemies.SelectMany(enemy => enemy.GetAllSkills()).OfType<BattleEnemySkill>()) CreateEnemySkillView(skill);
    }

    // --- Descriptions of icons

    public void CreateSkillFX(BattleHeroSkill skill) => TeamView.Live()?.CreateSkillFX(skill);

    public void RetireSkillFX(BattleHeroSkill skill) => TeamView.Live()?.RetireSkillFX(skill);

    /// <summary>Simulates a tap on the hero's card.</summary>
    public void SimulateHeroClick(BattleTeamHero hero) => TeamView.Live()?.GetTeamHeroView(hero).Live()?.CardClick();

    /// <summary>Shows the description of the icon's skill while it is touched.</summary>
    public void ConfigureIcon(SceneObject icon)
    {
        if (icon.GetBelow<SkillStatus>(inactiveToo: true) is not { } status || icon.GetBelow<TouchInteractiveItemHandler>(inactiveToo: true) is not { } handler)
            return;
        handler.PointerDownList.Add(() => TouchDownIcon(status));
        handler.PointerUpList.Add(() => TouchUpIcon(status));
    }

    public void TouchDownIcon(SkillStatus statusIcon)
    {
        if (statusIcon.Skill is not { } skill) return;
        HudView.StatusInfo.Live()?.Open(statusIcon.Object.GetBelow<Image>()?.ShownPicture, skill.Display, skill.Description);
    }

    public void TouchUpIcon(SkillStatus statusIcon) => HudView.StatusInfo.Live()?.Close();

    /// <summary>Only allowed while the player can still move, since the gems are used afterwards.</summary>
    public void TouchDownStoredIcon(SceneObject icon)
    {
        if (BattleController.Instance.Live() is not { ActiveStateName: BattlePhase.GamerWaitForFirstMatch } controller) return;
        controller.BoardRenderController.Live()?.StoredTouchDown(icon);
        HudView.StatusInfo.Live()?.OpenStoredGems();
    }

    public void TouchUpStoredIcon(SceneObject? icon)
    {
        BattleController.Instance.Live()?.BoardRenderController.Live()?.StoredTouchUp(icon);
        HudView.StatusInfo.Live()?.Close();
    }

    public void TouchUpAllStoredIcons() => TouchUpStoredIcon(null);
}
