using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows one card from a pack large, in front of the others. A tap turns it over, and one beside it puts it back.</summary>
public sealed class GachaCardInspector : Component
{
    private const float MoveSeconds = 0.4f, ReturnSeconds = 0.3f, FlipSeconds = 0.3f, SunSeconds = 0.3f, SmallSize = 0.3f, InkAlpha = 0.72f;

    private HeroCard? _heroCard;
    private bool _isClosing;
    private Vector2 _from;

    [Set] public required DarkenButton Ink { get; init; }
    [Set] public required Image InkImage { get; init; }
    [Set] public required Image Sun { get; init; }

    /// <summary>The parent of the reward's own effect, behind the card.</summary>
    [Set] public required SceneObject Effect { get; init; }

    /// <summary>Holds both sides of the card.</summary>
    [Set] public required CardFlip Flip { get; init; }

    [Set] public required DarkenButton CardButton { get; init; }

    /// <summary>The parent of a hero's card.</summary>
    [Set] public required SceneObject HeroCardAnchor { get; init; }

    /// <summary>The back of the card, with the skills of the hero.</summary>
    [Set] public required HeroCard HeroCardBack { get; init; }

    /// <summary>Shows everything other than heroes.</summary>
    [Set] public required RewardCard ItemCard { get; init; }

    [Set] public required Label TapText { get; init; }
    [Set] public required PagingIndicator Dots { get; init; }
    [Set] public required SoundClip FlyIn { get; init; }
    [Set] public required SoundClip FlyOut { get; init; }
    [Set] public required SoundClip FlipSound { get; init; }

    // Behind heroes with 4 stars, and with more.
    [Set] public required Picture SilverSun { get; init; }
    [Set] public required Picture GoldSun { get; init; }

    public bool IsOpen => Object.Active;

    /// <summary>Shows the card until the player puts it back.</summary>
    /// <param name="from">The place of the card among the others.</param>
    /// <param name="effect">Played when the card has arrived.</param>
    public IEnumerator Show(GachaPrize prize, Vector2 from, int index, int count, ObjectTemplate? effect = null)
    {
        Setup(prize);
        (Dots.PageCount, Dots.SelectedPage) = (count, index);
        (_isClosing, _from, Object.Active) = (false, from, true);
        AudioManager.Instance.PlayOneShot(FlyIn);
        var card = Flip.Rect;
        (card.AnchoredPosition, card.LocalScale, Sun.Transform.LocalScale) = (from, new(SmallSize), Vector3.Zero);
        InkImage.Color = InkImage.Color.WithAlpha(0);
        InkImage.FadeTo(InkAlpha, MoveSeconds);
        card.MoveTo(Vector2.Zero, MoveSeconds, Ease.Out);
        yield return card.ScaleTo(1, MoveSeconds, Ease.BackOut);
        if (effect is not null) GachaRevealFX.Make(effect, Effect, prize);
        yield return Sun.Transform.ScaleTo(1, SunSeconds, Ease.BackOut);
        while (!_isClosing) yield return null;
        AudioManager.Instance.PlayOneShot(FlyOut);
        InkImage.FadeTo(0, ReturnSeconds);
        Sun.Transform.ScaleTo(0, ReturnSeconds, Ease.In);
        card.MoveTo(_from, ReturnSeconds, Ease.In);
        yield return card.ScaleTo(SmallSize, ReturnSeconds, Ease.In);
        Hide();
    }

    public void Close() => _isClosing = true;

    public void Hide()
    {
        _heroCard.Live()?.Destroy();
        _heroCard = null;
        Effect.Transform.DestroyChildren();
        Object.Active = false;
    }

    private void Setup(GachaPrize prize)
    {
        Hide();
        var hero = prize.Reward.ProfileId is { } id && ProfileManager.Player.Heroes?.GetValueOrDefault(id) is { } own
            ? own
            : prize.Reward.GetHero(ConfigManager.Data);
        Ink.Setup(_ => Close());
        CardButton.Setup(_ => TurnOver(hero is not null));
        (HeroCardAnchor.Active, ItemCard.Object.Active, TapText.Object.Active) = (hero is not null, hero is null, hero is not null);
        var rarity = GachaRevealStage.RarityOf(prize);
        (Sun.Object.Active, Sun.Picture) = (rarity >= 4, rarity > 4 ? GoldSun : SilverSun);
        Flip.ShowSide(back: false);
        if (hero is null) ItemCard.Setup(prize.Reward, prize.IsNew);
        else
        {
            _heroCard = ChromeManager.Instance.Cards.CardForHero(hero, track: false);
            _heroCard.Button.Enabled = false;
            if (!prize.IsNew) foreach (var badge in _heroCard.Object.GetAllBelow<HeroCardNewBadge>(inactiveToo: true)) badge.Object.Active = false;
            _heroCard.Rect.SetParentAndFill(HeroCardAnchor);
            HeroCardBack.Setup(hero, this, showScrim: false, showSkin: true);
        }
        ItemCard.Button.Enabled = false;
    }

    private void TurnOver(bool hasBack)
    {
        if (!hasBack)
        {
            Close();
            return;
        }
        AudioManager.Instance.PlayOneShot(FlipSound);
        Flip.Flip(FlipSeconds);
    }
}
