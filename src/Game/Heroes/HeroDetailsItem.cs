using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The page of one hero. The front shows the figure with its values, the back all skills and where to find the hero.</summary>
public sealed class HeroDetailsItem : PoolableObject, IRectChanged
{
    private const float FlipSeconds = 0.3f, SecondsPerLevel = 0.6f, JumpSeconds = 0.25f, CalmSeconds = 0.3f, FadeSeconds = 0.4f;

    /// <summary>The entrance of a new form's card: it slides up enlarged, then shrinks to its final size.</summary>
    private const float SlideSeconds = 0.8f, SettleSeconds = 0.2f, RestSeconds = 0.3f, LargeScale = 1.7f, RestingScale = 1.25f;

    /// <summary>The height of the name's ribbon above the lower edge. The ribbon of the new card covers it.</summary>
    private const float RibbonHeight = 196;

    private static readonly Vector2 CardSize = new(130, 168);
    private static readonly Color Gained = Color.Parse("#8af0a0"), Usual = Color.Parse("#fff6dc"), Defeated = new(0.45f, 0.45f, 0.45f),
        Unknown = new(0.05f, 0.12f, 0.14f), SkillShade = new(0.14f, 0.02f, 0.14f);
    private static readonly Ease Quadratic = new(static part => part * part);

    [Set] public required HeroCard Back { get; init; }

    [Set] public required ScrollView BackScroll { get; init; }

    /// <summary>Both sides turn the card.</summary>
    [Set] public required List<DarkenButton> Buttons { get; init; }

    [Set] public required AnimatedHero Stage { get; init; }
    [Set] public required AsyncImage Affinity { get; init; }
    [Set] public required List<Image> Stars { get; init; }
    [Set] public required Picture FullStar { get; init; }
    [Set] public required Picture EmptyStar { get; init; }
    [Set] public required Label HeroName { get; init; }

    /// <summary>On a seal, which is hidden before the first awakening.</summary>
    [Set] public required Label Awakening { get; init; }

    [Set] public required Label Level { get; init; }
    [Set] public required Label Levels { get; init; }
    [Set] public required HudBar Bar { get; init; }
    [Set] public required Label Experience { get; init; }
    [Set] public required Label Attack { get; init; }
    [Set] public required Label Health { get; init; }
    [Set] public required Label Recovery { get; init; }
    [Set] public required Image SkillPanel { get; init; }
    [Set] public required AsyncImage SkillIcon { get; init; }
    [Set] public required Label SkillName { get; init; }
    [Set] public required Label SkillText { get; init; }

    /// <summary>Show how far the skill has grown. It grows with the hero's level.</summary>
    [Set] public required List<Image> SkillMarks { get; init; }

    [Set] public required Picture FullMark { get; init; }
    [Set] public required Picture EmptyMark { get; init; }

    /// <summary>Shown behind a hero that reaches a new level.</summary>
    [Set] public required Group Rays { get; init; }

    /// <summary>A star at the end of the bar while it runs, with sparks that fall behind.</summary>
    [Set] public required Group BarStar { get; init; }
    [Set] public required ParticleSystem BarSparks { get; init; }

    /// <summary>Plays one sound for each level.</summary>
    [Set] public required List<SoundClip> LevelClips { get; init; }

    private Action<HeroDetailsItem> _pressed = null!;

    /// <summary>The card of a new form on its way.</summary>
    private SceneObject? _incomingCard;

    private CardFlip Card => Object.Need<CardFlip>();
    private Label[] Numbers => field ??= [Level, Attack, Health, Recovery];

    public Profile.Hero Hero { get; private set; } = null!;
    public bool IsFlipped => Card.IsFlipped;

    /// <summary>The place for a card that replaces the figure, for celebrations.</summary>
    public CardPlace FigurePlace
    {
        get
        {
            var feet = Stage.Figure.Rect.AnchoredPosition.Y;
            return new(World.Renderer.ToScreen(Rect, new(Rect.Box.Center.X, Rect.Box.Y + feet + CardSize.Y / 2)), CardSize);
        }
    }

    /// <param name="history">Unknown heroes are dark and have no values. Those that were only defeated are grey.</param>
    public void Setup(Profile.Hero hero, Profile.HeroHistory history, bool isFlipped, Action<HeroDetailsItem> pressed)
    {
        _pressed = pressed;
        (Hero, hero.IsDisplayUnknown) = (hero, history == Profile.HeroHistory.Unencountered);
        var kind = hero.ConfigHero;
        Stage.Figure.Color = history switch { Profile.HeroHistory.Unencountered => Unknown, Profile.HeroHistory.Defeated => Defeated, _ => Color.White };
        FitStage();
        Stage.Setup(hero, hasAmbientFx: history == Profile.HeroHistory.Owned);

        Affinity.Setup(kind.AffinityId.GetIconAsset());
        for (var i = 0; i < Stars.Count; i++)
        {
            Stars[i].Object.Active = !hero.IsDisplayUnknown && i < Math.Max(kind.MaxRarityId, kind.RarityId);
            Stars[i].Picture = i < kind.RarityId ? FullStar : EmptyStar;
        }
        HeroName.Text = hero.IsDisplayUnknown ? "???" : hero.Display.ToUpper()!;
        Awakening.Text = kind.AwakeningAt(hero.AwakeningLevel)?.Display ?? "";
        Awakening.Object.Parent!.Active = hero.AwakeningLevel > 0 && !hero.IsDisplayUnknown;
        ShowProgress(hero.Level, hero.Xp);
        SkillPanel.Color = Color.Lerp(SkillShade, kind.AffinityId.GetBaseColor(), 0.5f);
        SkillIcon.Setup(hero.IsDisplayUnknown ? null : kind.CurrentActiveSkillIconAsset(useOverride: true));
        SkillName.Text = hero.IsDisplayUnknown ? "???" : kind.ActiveSkill.GetFormattedDisplay(SkillTexts.OwnPower);
        SkillText.Text = hero.IsDisplayUnknown ? "" : SkillGrowth.Describe(hero, kind.ActiveSkill);
        Back.Setup(hero, this, showScrim: false, showSkin: true);
        foreach (var button in Buttons) button.Setup(_ => pressed(this));
        Card.ShowSide(back: isFlipped);
    }

    public Tween Flip() => Card.Flip(FlipSeconds);

    /// <summary>Counts up the experience level by level, from the former hero to the current one.</summary>
    public IEnumerator AnimateGains(Profile.Hero previous)
    {
        BarStar.Opacity = 1;
        BarSparks.Play();
        for (var (level, xp) = (previous.Level, previous.Xp); level <= Hero.Level; (level, xp) = (level + 1, 0))
        {
            var (range, isLast) = (Math.Max(1, Hero.GetXpToLevel(level + 1)), level == Hero.Level);
            if (level > previous.Level) Celebrate(level - previous.Level);
            var target = isLast ? Hero.Xp : range;
            if (target > xp)
                yield return this.Count(xp, target, SecondsPerLevel * (target - xp) / range, value => ShowProgress(level, (int)value, previous), Quadratic);
            ShowProgress(level, target, previous);
        }
        BarSparks.Stop();
        BarStar.FadeTo(0, CalmSeconds);
        Rays.FadeTo(0, FadeSeconds);
        yield return Wait.Seconds(FadeSeconds);
        foreach (var label in Numbers) label.ColorTo(Usual, CalmSeconds);
    }

    /// <summary>Covers the figure with the card of its new form.</summary>
    public IEnumerator AnimateEvo(Profile.Hero incomingHero)
    {
        var card = Card.Front.Make("heroes/greatCard");
        _incomingCard = card;
        card.Need<HeroCard>().Setup(incomingHero, this, showScrim: false, showSkin: true);
        card.Rect.AnchorMin = card.Rect.AnchorMax = new(0.5f);
        card.Find("name")!.Need<Label>().Text = incomingHero.Display.ToUpper()!;
        var place = new Vector2(0, RibbonHeight + card.Rect.Height / 2 * RestingScale - Rect.Height / 2);
        card.Rect.AnchoredPosition = place - new Vector2(0, Rect.Height);
        card.Transform.LocalScale = new(LargeScale);
        yield return card.Rect.MoveTo(place, SlideSeconds, Ease.Out);
        yield return card.Transform.ScaleTo(RestingScale, SettleSeconds, Ease.BackOut);
        yield return Wait.Seconds(RestSeconds);
        card.Destroy();
        _incomingCard = null;
        Setup(incomingHero, Profile.HeroHistory.Owned, isFlipped: false, _pressed);
        Cheer();
        yield return Rays.FadeTo(0, FadeSeconds, delay: FadeSeconds);
    }

    /// <summary>Ends all animations and shows the hero as it is now.</summary>
    public void FinishGains(Profile.Hero hero)
    {
        StopGains();
        if (Hero.ConfigHeroId == hero.ConfigHeroId) ShowProgress(Hero.Level, Hero.Xp);
        else Setup(hero, Profile.HeroHistory.Owned, isFlipped: false, _pressed);
    }

    private void StopGains()
    {
        _incomingCard.Live()?.Destroy();
        _incomingCard = null;
        this.CancelTweens();
        Rays.CancelTweens();
        BarStar.CancelTweens();
        foreach (var label in Numbers) label.CancelTweens();
        BarSparks.Stop();
        Rays.Opacity = BarStar.Opacity = 0;
    }

    /// <param name="previous">The hero before the gains. Larger values are green.</param>
    public void ShowProgress(int level, int xp, Profile.Hero? previous = null)
    {
        var marks = Hero.IsDisplayUnknown ? 0 : 1 + (SkillMarks.Count - 1) * level / Math.Max(1, Hero.ConfigHero.LevelMax);
        for (var i = 0; i < SkillMarks.Count; i++) SkillMarks[i].Picture = i < marks ? FullMark : EmptyMark;
        if (Hero.IsDisplayUnknown)
        {
            foreach (var label in Numbers) label.Text = "?";
            Levels.Text = Experience.Text = "";
            Bar.Show(0);
            return;
        }
        var (kind, awakening, isTop) = (Hero.ConfigHero, Hero.AwakeningLevel, level >= Hero.ConfigHero.LevelMax);
        var range = Math.Max(1, Hero.GetXpToLevel(level + 1));
        Level.Text = Hero.GetLevelDisplay(level);
        Levels.Text = $"/ {Hero.GetLevelDisplay(kind.LevelMax)}";
        var part = isTop ? 1 : (float)xp / range;
        Bar.Show(part);
        BarStar.Rect.AnchoredPosition = new(part * Bar.Rect.Width, 0);
        Experience.Text = isTop ? $"{HeroCardTexts.HERO_CARD_MAX_LABEL}" : Util.Format("{0:N0} / {1:N0}", xp, range);
        Attack.Text = Util.Format("{0:N0}", kind.AttackAtLevel(level, awakening));
        Health.Text = Util.Format("{0:N0}", kind.HealthAtLevel(level, awakening));
        Recovery.Text = Util.Format("{0:N0}", kind.RecoveryAtLevel(level, awakening));
        foreach (var label in Numbers) label.Color = previous is not null && level > previous.Level ? Gained : Usual;
    }

    void IRectChanged.RectChanged()
    {
        // The rectangle changes while the page is still being put together, too.
        if (Hero is not null) FitStage();
    }

    public override void ResetForPool()
    {
        StopGains();
        Stage.Reset();
        Card.ShowSide(back: false);
        BackScroll.VerticalNormalizedPosition = 1;
    }

    private void FitStage() => Stage.Room = new(Rect.Width, Rect.Height - Stage.Figure.Rect.AnchoredPosition.Y);

    /// <param name="levels">How many the hero has gained so far.</param>
    private void Celebrate(int levels)
    {
        AudioManager.Instance.PlayOneShot(LevelClips[Math.Min(levels, LevelClips.Count) - 1]);
        Level.Transform.LocalScale = new(1.3f);
        Level.Transform.ScaleTo(1, JumpSeconds, Ease.BackOut);
        if (levels == 1) Cheer();
    }

    private void Cheer()
    {
        Stage.Figure.PlayOnce("Cheer");
        Rays.FadeTo(1, 0.2f);
    }
}
