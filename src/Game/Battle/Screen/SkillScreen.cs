using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows skills on a battle's screen: callouts over the board, icons, and the cards of relics and scrolls whose
/// skills fire. A card slides in from the left and stays while its skill is resolved. If others follow in the meantime, each
/// moves the previous one down. At most two are visible.
/// </summary>
public sealed class SkillScreen : Component, ISkillScreen
{
    private const string CardTemplate = "battle/gearCard";

    // Seconds.
    private const float CardFadeTime = 0.25f, SequenceLength = 0.25f, OutroBufferTime = 0.5f;

    private readonly Queue<SkillAnnounceQueueEntry> _skillCardAnnounceQueue = new();
    private ObjectPool? _cards;
    private Routine? _announcing;

    /// <param name="Effect">The effect, which may have its own text.</param>
    private sealed record SkillAnnounceQueueEntry(BattleHeroSkill Skill, SkillEffect Effect);

    [Set] public required BattleController Battle { get; init; }

    /// <summary>The parent of the cards.</summary>
    [Set] public required LayoutRect RelicAnchor { get; init; }

    protected override void OnCreated() => Battle.SkillScreen = this;

    // --- Cards

    public void AnimateGearSkillAnnounce(BattleHeroSkill skill, SkillEffect effect)
    {
        _skillCardAnnounceQueue.Enqueue(new(skill, effect));
        if (_announcing is not { Ended: false }) _announcing = StartRoutineFast(AnimateGearSkillAnnounceQueue());
        Battle.Skills.DelaySkillResolution(SequenceLength);
    }

    private IEnumerator AnimateGearSkillAnnounceQueue()
    {
        while (Battle.Turns.AnnounceWait) yield return null;
        // The newest card, and the one before it.
        GearSkillCard? shown = null, older = null;
        // The newest card stays until this skill is resolved.
        AbstractSkill? root = null;
        // Whether further cards have come while one was visible. All move down then; otherwise a card moves back to the left.
        var stacks = false;
        do
        {
            var arriving = _skillCardAnnounceQueue.TryDequeue(out var entry) ? Show(entry) : null;
            root = entry?.Skill.GetRoot() ?? root;
            if (shown is not null || older is not null) yield return MoveOn(shown, older, stacks);
            else if (arriving is not null) yield return Wait.Unscaled(CardFadeTime);
            older.Live()?.Destroy();
            (shown, older) = (arriving, shown);

            if (arriving is not null || stacks) yield return Wait.Seconds(SequenceLength);
            while (HasToWait(root)) yield return null;
            if (!stacks && root is not null && _skillCardAnnounceQueue.Count == 0)
            {
                var end = Clock.RealTime + OutroBufferTime;
                while (Clock.RealTime < end && _skillCardAnnounceQueue.Count == 0) yield return null;
                // The next pass removes it like an older card.
                if (_skillCardAnnounceQueue.Count == 0) (shown, older) = (null, shown);
            }
            root = null;
            stacks |= _skillCardAnnounceQueue.Count > 0;
        }
        while (shown is not null || older is not null || _skillCardAnnounceQueue.Count > 0);
    }

    private bool HasToWait(AbstractSkill? root) => root is not null && _skillCardAnnounceQueue.Count == 0 && Battle.Skills.ContextContainsSkill(root);

    private GearSkillCard Show(SkillAnnounceQueueEntry entry)
    {
        _cards ??= ObjectPool.Of(CardTemplate, RelicAnchor.Object);
        var card = _cards.SpawnObject().Need<GearSkillCard>();
        card.Setup(entry.Skill.Relic?.ConfigRelic.IconAssetId ?? entry.Skill.Scroll?.IconAssetId, TextOf(entry), AffinityOf(entry.Skill));
        card.Rect.AnchoredPosition = new(-card.Rect.Width, 0);
        card.Group.Opacity = 1;
        card.Rect.MoveTo(Vector2.Zero, CardFadeTime, Ease.BackIn, unscaled: true);
        Battle.Skills.DelaySkillResolution(OutroBufferTime);
        return card;
    }

    /// <summary>Moves the last card down, and fades out the one before it.</summary>
    private static IEnumerator MoveOn(GearSkillCard? shown, GearSkillCard? older, bool stacks)
    {
        shown.Live()?.Rect.MoveTo(Next(shown!), CardFadeTime, Ease.InOut, unscaled: true);
        if (older.Live() is { } leaving)
        {
            leaving.Rect.MoveTo(Next(leaving), CardFadeTime, Ease.Out, unscaled: true);
            leaving.Group.FadeTo(0, CardFadeTime, Ease.Out, unscaled: true);
        }
        yield return Wait.Unscaled(CardFadeTime);

        Vector2 Next(GearSkillCard card) => card.Rect.AnchoredPosition - (stacks ? new(0, card.Rect.Height) : new(card.Rect.Width, 0));
    }

    private static string TextOf(SkillAnnounceQueueEntry entry) => entry.Effect.Announce?.LocalizedValue is { Length: > 0 } text ? text : entry.Skill.Display;

    /// <summary>Returns the affinity of the skill's last effect, or else that of the gear or the owner.</summary>
    private static AffinityID AffinityOf(BattleHeroSkill skill)
    {
        var affinity = (skill.Relic?.ConfigRelic.GearTarget ?? skill.Scroll?.GearTarget) is { Type: GearTargetType.Affinity, Id: not 0 } target
            ? (AffinityID)target.Id
            : skill.OwnerAffinity;
        if (skill.GetRoot() is BattleHeroSkill root)
            root.TraverseSkillGraph((part, effect) =>
            {
                if (part.GetSkillAffinity(effect) is not AffinityID.Any and var effectAffinity) affinity = effectAffinity;
            });
        return affinity;
    }

    // --- Callouts and icons

    public IEnumerator PlayCallout(AbstractSkill skill, Asset asset) =>
        Battle.Scene?.PlayCallout(asset, new() { ["display"] = skill.Display, ["description"] = skill.Description }) ?? RoutineUtil.Nothing();

    public SceneObject? FindIconContainer(SkillEffect effect, BattleTeamHero? hero, BattleEnemy? enemy)
    {
        if (Battle.BattleView.Live() is not { } stage) return null;
        return effect.Type switch
        {
            SkillEffectType.HeroIcon => hero is null ? null : Battle.BattleTeamView.Live()?.GetTeamHeroView(hero).Live()?.StatusIconContainer,
            // An enemy that isn't on the stage has no icons.
            SkillEffectType.EnemyIcon =>
                enemy is null || !stage.GetBattleEnemyViews().ContainsKey(enemy) ? null : OfEnemy(stage, enemy) ?? OfBattle(stage, effect),
            // The status of an enemy is shown with the enemy, unless the effect asks for another place.
            SkillEffectType.BattleIcon => (effect.Alignment == ScreenAlignment.Left ? OfEnemy(stage, enemy) : null) ?? OfBattle(stage, effect),
            SkillEffectType.HealthIcon => stage.HealthIcons.Live() ?? Battle.BattleTeamView.Live()?.HealthBar.Live()?.StatusIconContainer,
            _ => null,
        };
    }

    public Picture? FindPicture(Asset? asset) => asset is null ? null : Battle.Scene?.GetFromPreloadCache<Picture>(asset.GetAssetPath());

    private static SceneObject? OfEnemy(BattleView stage, BattleEnemy? enemy) =>
        enemy is not null && stage.GetBattleEnemyViews().TryGetValue(enemy, out var view) ? view.StatusIconContainer.Live() : null;

    /// <summary>Returns the stage's parent for icons, or that of the heads-up display.</summary>
    private static SceneObject? OfBattle(BattleView stage, SkillEffect effect)
    {
        var place = effect.Alignment switch
        {
            ScreenAlignment.Right => stage.BattleIconsRight,
            ScreenAlignment.Top => stage.BattleIconsTop,
            ScreenAlignment.Bottom => stage.BattleIconsBottom,
            ScreenAlignment.Center => stage.BattleIconsCenter,
            _ => stage.BattleIcons,
        };
        return place.Live() ?? stage.HudView.Live()?.StatusIconContainer;
    }
}
