using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Reveals the contents of a pack one by one: a window rises from the pack, and the reward comes out of it.</summary>
public sealed class GachaRevealStage : Component
{
    private const float RiseSeconds = 0.35f, TurnSeconds = 0.4f, FlashSeconds = 0.16f, BurstSeconds = 0.3f, LeapSeconds = 0.35f, RibbonSeconds = 0.25f,
        StarSeconds = 0.09f, LeaveSeconds = 0.25f;

    /// <summary>The initial scale of a reward, which seems to be behind the glass.</summary>
    private const float FarSize = 0.6f;

    /// <summary>The distances down into the pack, and up out of view.</summary>
    private const float Depth = 330, Height = 700;

    /// <summary>The lowest rarity for which there is a golden star behind the window.</summary>
    private const int RarityWithBurst = 3;

    private Vector2 _windowPlace, _actorPlace;

    [Set] public required Image Ground { get; init; }

    /// <summary>The window and all that belongs to it.</summary>
    [Set] public required LayoutRect Window { get; init; }

    // The stars behind the window. Only the best rewards have both.
    [Set] public required Image Sun { get; init; }
    [Set] public required Image Back { get; init; }

    [Set] public required Image Glass { get; init; }
    [Set] public required AsyncImage Sign { get; init; }

    /// <summary>The parent of the hero, who also wears won costumes, or of the picture of another reward.</summary>
    [Set] public required LayoutRect Actor { get; init; }

    /// <summary>The parent of the reward's own effect.</summary>
    [Set] public required SceneObject Effect { get; init; }

    /// <summary>The parent of the parts of the effect that are in front of the reward.</summary>
    [Set] public required SceneObject EffectInFront { get; init; }

    [Set] public required AnimatedHero Hero { get; init; }
    [Set] public required AsyncImage Picture { get; init; }
    [Set] public required Image Ribbon { get; init; }
    [Set] public required Label NameText { get; init; }
    [Set] public required SceneObject Stars { get; init; }
    [Set] public required Label TapText { get; init; }
    [Set] public required Image Flash { get; init; }
    [Set] public required SoundClip Rise { get; init; }
    [Set] public required SoundClip Arrival { get; init; }
    [Set] public required SoundClip BestArrival { get; init; }

    /// <summary>For heroes who are not the best of the pack.</summary>
    [Set] public required SoundClip HeroArrival { get; init; }
    [Set] public required List<SoundClip> StarSounds { get; init; }

    /// <summary>The reward's effect, if its state machine handles taps.</summary>
    public GachaRevealModernFX? MachineEffect { get; private set; }

    private static Data Data => ConfigManager.Data;

    /// <summary>The state before a reward appears.</summary>
    public void Hide(bool keepsEffect = false)
    {
        if (_windowPlace == default) (_windowPlace, _actorPlace) = (Window.AnchoredPosition, Actor.AnchoredPosition);
        SetAll(0);
        if (!keepsEffect)
        {
            Effect.Transform.DestroyChildren();
            EffectInFront.Transform.DestroyChildren();
        }
        (Window.AnchoredPosition, Actor.AnchoredPosition) = (_windowPlace, _actorPlace);
        Flash.CancelTweens();
        Flash.Color = Flash.Color.WithAlpha(0);
        TapText.Object.Active = false;
    }

    /// <param name="effect">The reward's own effect, if it has one.</param>
    /// <param name="isFast">Whether a machine of the effect shortens its introduction.</param>
    public IEnumerator Reveal(GachaPrize prize, ObjectTemplate? effect, bool isFast)
    {
        Hide();
        SetupReward(prize);
        // It is shown with the reward, but receives taps before that.
        Effect.Active = false;
        MachineEffect = effect is null ? null : GachaRevealFX.Make(effect, Effect, prize) as GachaRevealModernFX;
        if (isFast) MachineEffect.Live()?.Hurry();
        AudioManager.Instance.PlayOneShot(Rise);
        Window.AnchoredPosition = _windowPlace - new Vector2(0, Depth);
        Window.ScaleTo(1, RiseSeconds, Ease.Out);
        yield return Window.MoveTo(_windowPlace, RiseSeconds, Ease.Out);
        if (prize.Hero is not null)
        {
            yield return Window.ScaleTo(new Vector3(0, 1, 1), TurnSeconds / 2, Ease.In);
            yield return Window.ScaleTo(1, TurnSeconds / 2, Ease.Out);
            Flash.Color = Flash.Color.WithAlpha(1);
            Flash.FadeTo(0, FlashSeconds);
        }
        AudioManager.Instance.PlayOneShot(prize.IsBest ? BestArrival : prize.Hero is not null ? HeroArrival : Arrival);
        Sun.Transform.ScaleTo(1, BurstSeconds, Ease.BackOut);
        Back.Transform.ScaleTo(1, BurstSeconds, Ease.BackOut);
        Actor.LocalScale = new(FarSize);
        ShowEffect();
        if (Hero.Object.Active) Hero.Figure.PlayOnce("Cheer");
        yield return Actor.ScaleTo(1, LeapSeconds, Ease.BackOut);
        yield return Ribbon.Transform.ScaleTo(1, RibbonSeconds, Ease.Out);
        for (var i = 0; i < RarityOf(prize); i++)
        {
            AudioManager.Instance.PlayOneShot(StarSounds[Math.Min(i, StarSounds.Count - 1)]);
            yield return Stars.Children[i].Transform.ScaleTo(1, StarSeconds, Ease.BackOut);
        }
        TapText.Object.Active = true;
    }

    /// <summary>Shows the end of the animation. Only effects that handle taps continue.</summary>
    public void Complete()
    {
        Hide(keepsEffect: MachineEffect.IsAlive());
        SetAll(1);
        ShowEffect();
        TapText.Object.Active = true;
    }

    public IEnumerator Leave()
    {
        TapText.Object.Active = false;
        Window.MoveTo(_windowPlace + new Vector2(0, Height), LeaveSeconds, Ease.In);
        Ribbon.Transform.ScaleTo(0, LeaveSeconds, Ease.In);
        foreach (var star in Stars.Children) star.Transform.ScaleTo(0, LeaveSeconds, Ease.In);
        yield return Actor.MoveTo(_actorPlace + new Vector2(0, Height), LeaveSeconds, Ease.In);
    }

    public static int RarityOf(GachaPrize prize) =>
        prize.Hero?.RarityId ?? (prize.Reward.Type == LootItemType.Relic ? Data.Relics.GetValueOrDefault(prize.Reward.Id)?.RarityId ?? 0 : 0);

    private void SetupReward(GachaPrize prize)
    {
        var (reward, hero, rarity) = (prize.Reward, prize.Hero, RarityOf(prize));
        var affinity = hero is null or { AffinityId: AffinityID.Clear } ? null : Data.Affinities.GetValueOrDefault(hero.AffinityId);
        if (affinity is not null) Ground.Color = Util.StringToColor(affinity.BaseColorHex);
        (Back.Color, Glass.Color) = (Ground.Color, affinity is null ? Color.White : Util.StringToColor(affinity.TextColorHex));
        Sign.Setup(hero?.AffinityId.GetIconAsset());
        (Back.Object.Active, Sun.Object.Active) = (prize.IsBest, prize.IsBest || rarity >= RarityWithBurst);
        var (picture, art) = GenericCardSmall.PictureOf(new(reward.Type, reward.Id, 1, 0, null));
        (Hero.Object.Active, Picture.Object.Active) = (art is not null, art is null);
        if (art is null) Picture.Setup(picture);
        else Hero.Setup(hero is null ? art : reward.GetHero(Data)!.HeroAsset);
        var name = LootUtils.NameOf(reward).ToCapitals();
        NameText.Text = reward.Amount > 1 && reward.Type is not (LootItemType.Hero or LootItemType.Relic)
            ? Util.Format("{1} x{0:N0}", reward.Amount, name)
            : name;
        for (var i = 0; i < Stars.Children.Count; i++) Stars.Children[i].Active = i < rarity;
    }

    /// <summary>Call it while the <see cref="Actor"/> is in place and has a size, since marked parts keep theirs when they move to the front.</summary>
    private void ShowEffect()
    {
        Effect.Active = true;
        foreach (var part in Effect.GetAllBelow<GachaRevealCanvas>(inactiveToo: true)) part.Object.SetParent(EffectInFront, keepPlace: true);
    }

    private void SetAll(float scale)
    {
        foreach (var part in new Transform[] { Window, Sun.Transform, Back.Transform, Actor,
            Ribbon.Transform }.Concat(Stars.Children.Select(static star => star.Transform)))
        {
            part.CancelTweens();
            part.LocalScale = new(scale);
        }
    }
}
