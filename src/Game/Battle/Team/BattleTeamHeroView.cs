using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The card of a hero, of the helper or of a gambit in battle, with the effects of its skills and attacks.</summary>
public partial class BattleTeamHeroView : BattleSkillView, IBattleTeamHeroView
{
    private const float DimmedGauge = 0.4f;
    private static readonly Color KnockedOut = Util.ColorFromHSL(0, 0, 0.25f, 1), Waiting = new(0.5f, 0.5f, 0.5f);

    private SkillFXView? _heroFXInstance;
    private float _shownCharge;
    private List<SkillReadyFX> _readyFxs = [];

    /// <summary>The effect of its basic attacks.</summary>
    [Set] public ObjectTemplate? HeroFXTemplate { get; init; }

    /// <summary>Plays when an enemy's skill reduces the charge.</summary>
    [Set] public ObjectTemplate? DrainedTemplate { get; init; }

    /// <summary>Shows that the hero was knocked out.</summary>
    [Set] public ObjectTemplate? DizzyTemplate { get; init; }

    /// <summary>The number that matches raise; their energy flies there. Machines beside it fade it.</summary>
    [Set] public Label? DisplayText { get; init; }

    [Set] public Label? TapQueueText { get; init; }
    [Set] public Animator? TapQueueTextAnimator { get; init; }

    /// <summary>The button that receives touches.</summary>
    [Set] public DarkenButton? CardProxyButton { get; init; }

    /// <summary>The charge of the skill. It is dimmed with the card.</summary>
    [Set] public Group? Gauge { get; init; }

    [Set] public SceneObject? StatusIconContainer { get; init; }

    /// <summary>The row sets it before it builds the card.</summary>
    public BattleTeamHero Hero { get; set; } = null!;

    /// <summary>Whether the card is shown as knocked out.</summary>
    public bool KOd { get; set; }

    /// <summary>Whether the hero is in the tap queue.</summary>
    public bool Queued { get; private set; }

    /// <summary>The card without the effects around it.</summary>
    public SceneObject? CardObject { get; private set; }

    public SkillChargeBar? Skillbar { get; private set; }
    public BattleHeroSkill? MeteredSkill => Hero.GetMeteredSkill();
    public AffinityID Affinity => Hero.AffinityId;

    /// <summary>Whether touches can fire the skill. False before the first turn.</summary>
    public bool UserInteractionEnabled { get; private set; }

    private static BattleTeamView? Row => BattleController.Instance.Live()?.BattleTeamView.Live();

    public virtual void ConstructView(BattleView? battleView)
    {
        BattleView = battleView;
        ClearHeroFX();
        CreateHeroFX();
        CleanUp();
        CreateSkillFX();
        SetupBattleCard();
        Skillbar = Object.GetBelow<SkillChargeBar>();
        Skillbar.Live()?.Setup(this);
        _readyFxs = Object.GetAllBelow<SkillReadyFX>();
        foreach (var effect in _readyFxs) effect.Setup(this);
        SetText("");
    }

    /// <summary>Updates the card to the hero's state: queued, knocked out or neither.</summary>
    public void SetupBattleCard()
    {
        var isDimmed = Queued || KOd || _hasFallen;
        if (Hero is BattleTeamGambit gambit)
        {
            CardObject = Object.GetBelow<RelicCard>()?.Object;
            foreach (var card in Object.GetAllBelow<RelicCard>(inactiveToo: true)) card.Setup(gambit.ProfileRelic!, card, showScrim: isDimmed);
        }
        else if (Hero.ProfileHero is { } profileHero)
        {
            CardObject = Object.GetBelow<HeroCard>()?.Object;
            foreach (var card in Object.GetAllBelow<HeroCard>(inactiveToo: true))
            {
                card.ScrimColor = KOd || _hasFallen ? KnockedOut : Waiting;
                card.Setup(profileHero, card, showScrim: isDimmed, showSkin: true);
            }
        }
        if (Gauge.IsAlive()) Gauge.Opacity = isDimmed ? DimmedGauge : 1;
        if (!Queued) CardProxyButton.Live()?.ClearOriginalColors();
    }

    protected override void OnCreated()
    {
        _gameObjectSize = Transform.LocalScale;
        if (!CardProxyButton.IsAlive()) return;
        var touches = CardProxyButton.Object.Need<TouchInteractiveItemHandler>();
        touches.PointerDownList.Add(CardTouchDown);
        touches.PointerUpList.Add(CardTouchUp);
        touches.ClickList.Add(CardClick);
        if (DebugOptions.ShowDebugOptions) touches.SwipeList.Add(CardSwipe);
    }

    // --- Effects

    public void CreateSkillFX()
    {
        foreach (var skill in Hero.Skills) CreateSkillFX(skill);
    }

    public void CreateHeroFX()
    {
        if (HeroFXTemplate is null) return;
        _heroFXInstance = HeroFXTemplate.Make(Object).GetBelow<SkillFXView>();
        _heroFXInstance.Live()?.Set("heroView", Object);
    }

    public void ClearHeroFX()
    {
        if (_heroFXInstance.IsAlive()) _heroFXInstance.Object.Destroy();
    }

    public IEnumerator ActivateSkill(BattleHeroSkill skill)
    {
        yield return PlayAll(skill, static view => view.ActivateSkillFX());
        UpdateSkillBar();
    }

    public IEnumerator HeroSkillCharged(BattleHeroSkill skill)
    {
        if (skill.IsReady) yield return PlayAll(skill, static view => view.SkillReadyFX());
        UpdateSkillBar();
    }

    public IEnumerator HeroSkillChargeChanged(BattleHeroSkill skill)
    {
        if (skill.IsReset) yield return PlayAll(skill, static view => view.SkillResetFX());
        else if (ShowsActiveSkill && skill == Hero.ActiveSkill && skill.ChargePercent < _shownCharge) DrainedTemplate?.Make(Object);
        UpdateSkillBar();
    }

    public IEnumerator SkillAttack(BattleHeroSkill skill, GamerAttackData attack, BattleEnemyView? enemyView) =>
        enemyView.IsAlive() ? PlayAll(skill, view => view.SkillAttackFX(enemyView.Object, attack)) : RoutineUtil.Nothing();

    /// <param name="enemyViews">One for each attack, in the same order.</param>
    public IEnumerator SkillAttack(BattleHeroSkill skill, List<GamerAttackData> attacks, List<BattleEnemyView> enemyViews) =>
        PlayAll(skill, view => view.SkillAttackFX(enemyViews.ConvertAll(static enemy => enemy.Object), attacks));

    public IEnumerator Attack(GamerAttackData attack, BattleEnemyView? enemyView) =>
        _heroFXInstance.IsAlive() && enemyView.IsAlive() ? _heroFXInstance.SkillAttackFX(enemyView.Object, attack) : RoutineUtil.Nothing();

    /// <inheritdoc cref="SkillAttack(BattleHeroSkill, List{GamerAttackData}, List{BattleEnemyView})"/>
    public IEnumerator Attack(List<GamerAttackData> attacks, List<BattleEnemyView> enemyViews) =>
        _heroFXInstance.IsAlive() ? _heroFXInstance.SkillAttackFX(enemyViews.ConvertAll(static enemy => enemy.Object), attacks) : RoutineUtil.Nothing();

    /// <summary>Shows the hero before the shots of a skill. Called by the machines of attacking skills.</summary>
    public IEnumerator ShowCast() => BattleView.Live()?.HudView.CutIn.Live()?.Play(Hero) ?? RoutineUtil.Nothing();

    /// <summary>Removes the effects of an independent skill.</summary>
    public void CleanUpSkillView(BattleHeroSkill skill)
    {
        if (skill.IsInstance) RetireSkillFX(skill);
        RemoveIcons(skill);
    }

    public void AddSkillStatusIcon(SceneObject icon)
    {
        Util.ModifyRecursively(icon, part => part.Layer = Object.Layer);
        icon.SetParent(StatusIconContainer);
    }

    /// <summary>Starts the event on all effects of the skill in one frame, and waits for them.</summary>
    private IEnumerator PlayAll(BattleHeroSkill skill, Func<SkillFXView, IEnumerator> play)
    {
        if (FindEffects(skill) is not { } views) yield break;
        var routines = new List<Routine>();
        foreach (var view in views)
            if (view.IsAlive()) this.Launch(play(view), routines);
        foreach (var wait in routines) yield return wait;
    }

    // --- Charge

    /// <summary>Whether a tap fires the skill.</summary>
    public bool IsSkillCharged(BattleHeroSkill skill) =>
        skill is { Activatable: true, ChargePercent: >= 1, Owner.IsKOd: false }
            && skill.CanTrigger(Hero.Battle!, new(SkillTriggerType.HeroTap, ConfigManager.Data.SharedExpressionContext) { Vs = skill.Owner });

    public void UpdateSkillBar()
    {
        if (!ShowsActiveSkill) return;
        Skillbar!.UpdateProgress();
        _shownCharge = Hero.ActiveSkill!.ChargePercent;
        var isCharged = !_hasFallen && IsSkillCharged(Hero.ActiveSkill!);
        if (isCharged) BattleView.Live()?.HudView.CutIn.Live()?.Prepare(Hero);
        foreach (var effect in _readyFxs)
            if (effect.IsAlive()) effect.SetIsCharge(isCharged);
    }

    public bool CanTapTriggerSkill() => ShowsActiveSkill && IsSkillCharged(Hero.ActiveSkill!);

    private bool ShowsActiveSkill => Skillbar.IsAlive() && Hero.ActiveSkill is { } skill && Skillbar.MeteredSkill == skill;
}
