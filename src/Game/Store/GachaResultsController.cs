using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Opens a pack and shows its rewards one by one: a window rises from the pack, and the reward comes out of it. A tap completes
/// the animation, another one continues with the next reward.
/// </summary>
public sealed class GachaResultsController : ModalController<GachaResultsSceneModel>, IStaticLocalizer
{
    private const float ShakeSeconds = 0.5f, ShakeTurn = 6, RiseSeconds = 0.35f, TurnSeconds = 0.4f, FlashSeconds = 0.16f, BurstSeconds = 0.3f, LeapSeconds = 0.35f, RibbonSeconds = 0.25f, StarSeconds = 0.09f, LeaveSeconds = 0.25f;
    private const int Shakes = 6;

    /// <summary>The initial scale of a reward, which seems to be behind the glass.</summary>
    private const float FarSize = 0.6f;

    /// <summary>The distances down into the pack, and up out of view.</summary>
    private const float Depth = 330, Height = 700;

    /// <summary>The lowest rarity for which there is a golden star behind the window.</summary>
    private const int RarityWithBurst = 3;

    private static readonly LocalizedString SkipAll = LocalizedString.CreateString("SKIP ALL");
    private static readonly LocalizedString Skip = LocalizedString.CreateString("SKIP");
    private static readonly Color PlainGround = new(0.22f, 0.56f, 0.75f);

    private int _index = -1;
    private Routine? _reveal;
    private Vector2 _windowPlace, _actorPlace;

    [Set] public required DarkenButton TapHandler { get; init; }
    [Set] public required DarkenButton SkipButton { get; init; }
    [Set] public required Label SkipText { get; init; }
    [Set] public required Image Ground { get; init; }

    /// <summary>The window and all that belongs to it.</summary>
    [Set] public required LayoutRect Window { get; init; }

    // The stars behind the window. Only the best rewards have both.
    [Set] public required Image Sun { get; init; }
    [Set] public required Image Back { get; init; }

    [Set] public required Image Glass { get; init; }
    [Set] public required AsyncImage Sign { get; init; }

    /// <summary>The parent of the hero, or of the picture of another reward.</summary>
    [Set] public required LayoutRect Actor { get; init; }

    /// <summary>The parent of the reward's own effect.</summary>
    [Set] public required SceneObject Effect { get; init; }

    [Set] public required AnimatedHero Hero { get; init; }
    [Set] public required AsyncImage Picture { get; init; }
    [Set] public required AsyncImage HeroPicture { get; init; }
    [Set] public required Image Ribbon { get; init; }
    [Set] public required Label NameText { get; init; }
    [Set] public required SceneObject Stars { get; init; }
    [Set] public required Label TapText { get; init; }
    [Set] public required AsyncImage Pack { get; init; }

    /// <summary>The light from the open pack.</summary>
    [Set] public required SceneObject Beam { get; init; }

    [Set] public required Image Flash { get; init; }
    [Set] public required ParticleSystem Paper { get; init; }
    [Set] public required SoundClip Shake { get; init; }
    [Set] public required SoundClip Open { get; init; }
    [Set] public required SoundClip Rise { get; init; }
    [Set] public required SoundClip Arrival { get; init; }
    [Set] public required SoundClip BestArrival { get; init; }
    [Set] public required List<SoundClip> StarSounds { get; init; }

    private static Data Data => ConfigManager.Data;

    public override string GetName() => nameof(GachaResultsController);

    public override SceneModel DebugSceneModel() => new GachaResultsSceneModel(Data.GachaOffers.Values.First(),
    [
        (new(Data.Heroes.Values.MaxBy(static hero => hero.RarityId)!.HeroId!, LootItemType.Hero, 0), true),
        (new(Data.Settings.GoldCurrencyId, LootItemType.Currency, 1000), false), (new(Data.Relics.Keys.First(), LootItemType.Relic, 0), false),
    ]);

    public override IEnumerator RefreshAssets()
    {
        InitRefreshAssetLoader();
        foreach (var effect in Model!.Rewards.Select(static entry => LootUtils.RevealEffectOf(entry.Reward)).OfType<Asset>().Distinct()) RefreshAssetLoader.AddSync<ObjectTemplate>(effect);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        (_windowPlace, _actorPlace) = (Window.AnchoredPosition, Actor.AnchoredPosition);
        TapHandler.Setup(_ => OnTapHandlerTapped());
        SkipButton.Setup(static _ => ModalManager.Instance.PopModal(), null, "Skip");
        SkipText.Text = $"{(Model!.Rewards.Count > 1 ? SkipAll : Skip)}";
        Pack.Setup(AssetOf(Model.Offer.GachaPacks.FirstOrDefault()?.AssetId));
        (Ground.Color, Beam.Active) = (PlainGround, false);
        Hide();
        yield break;
    }

    public override void ControllerDidAppear()
    {
        _reveal = StartRoutine(OpenPack());
        if (Model!.Rewards.Count == 1) return;
        var fade = AudioManager.PlayAudioSetting.DefaultFadeAudioSetting();
        AudioManager.Instance.PlayAudioList([fade, fade], [MusicTrack.Reveal, AudioManager.SceneMusicId]);
    }

    public override void ControllerDidDisappear() =>
        AudioManager.Instance.PlayAudio(AudioManager.PlayAudioSetting.DefaultFadeAudioSetting(), AudioManager.SceneMusicId);

    public override void OnScrimPressedCallback() => OnTapHandlerTapped();

    private static Asset? AssetOf(string? id) => Data.Assets.GetValueOrDefault(id ?? "");

    private static Config.Hero? HeroOf(Reward reward) => reward.Type == LootItemType.Hero ? Data.Heroes.GetValueOrDefault(reward.Id) : null;

    private static int RarityOf(Reward reward) => reward.Type switch
    {
        LootItemType.Hero => Data.Heroes.GetValueOrDefault(reward.Id)?.RarityId ?? 0,
        LootItemType.Relic => Data.Relics.GetValueOrDefault(reward.Id)?.RarityId ?? 0,
        _ => 0,
    };

    private void OnTapHandlerTapped()
    {
        if (_reveal is { Ended: false })
        {
            _reveal.Stop();
            if (_index < 0) Next();
            else ShowAtOnce();
        }
        else _reveal = StartRoutine(Leave());
    }

    private IEnumerator OpenPack()
    {
        AudioManager.Instance.PlayOneShot(Shake);
        for (var i = 0; i < Shakes; i++) yield return Pack.Rect.TurnTo(i == Shakes - 1 ? 0 : i % 2 == 0 ? ShakeTurn : -ShakeTurn, ShakeSeconds / Shakes);
        Next();
    }

    private IEnumerator Leave()
    {
        Window.MoveTo(_windowPlace + new Vector2(0, Height), LeaveSeconds, Ease.In);
        yield return Actor.MoveTo(_actorPlace + new Vector2(0, Height), LeaveSeconds, Ease.In);
        Next();
    }

    private void Next()
    {
        if (++_index == 0)
        {
            Pack.Rect.Turn = 0;
            Pack.Setup(AssetOf(Model!.Offer.GachaPacks.FirstOrDefault()?.AssetForAnimId));
            AudioManager.Instance.PlayOneShot(Open);
            Paper.Rewind();
            Beam.Active = true;
        }
        if (_index < Model!.Rewards.Count) _reveal = StartRoutine(Reveal(Model.Rewards[_index].Reward, Model.Rewards[_index].IsBest));
        else ModalManager.Instance.PopModal();
    }

    private IEnumerator Reveal(Reward reward, bool isBest)
    {
        Hide();
        SetupReward(reward, isBest);
        var isHero = HeroOf(reward) is not null;
        AudioManager.Instance.PlayOneShot(Rise);
        Window.AnchoredPosition = _windowPlace - new Vector2(0, Depth);
        Window.ScaleTo(1, RiseSeconds, Ease.Out);
        yield return Window.MoveTo(_windowPlace, RiseSeconds, Ease.Out);
        if (isHero)
        {
            yield return Window.ScaleTo(new Vector3(0, 1, 1), TurnSeconds / 2, Ease.In);
            yield return Window.ScaleTo(1, TurnSeconds / 2, Ease.Out);
            Flash.Color = Flash.Color.WithAlpha(1);
            Flash.FadeTo(0, FlashSeconds);
        }
        AudioManager.Instance.PlayOneShot(isBest ? BestArrival : Arrival);
        if (LootUtils.RevealEffectOf(reward) is { } effect) RefreshAssetLoader.NeedAsset<ObjectTemplate>(effect.AssetId).Make(Effect);
        Sun.Transform.ScaleTo(1, BurstSeconds, Ease.BackOut);
        Back.Transform.ScaleTo(1, BurstSeconds, Ease.BackOut);
        Actor.LocalScale = new(FarSize);
        if (isHero) Hero.Figure.PlayOnce("Cheer");
        yield return Actor.ScaleTo(1, LeapSeconds, Ease.BackOut);
        yield return Ribbon.Transform.ScaleTo(1, RibbonSeconds, Ease.Out);
        for (var i = 0; i < RarityOf(reward); i++)
        {
            AudioManager.Instance.PlayOneShot(StarSounds[Math.Min(i, StarSounds.Count - 1)]);
            yield return Stars.Children[i].Transform.ScaleTo(1, StarSeconds, Ease.BackOut);
        }
        TapText.Object.Active = true;
    }

    /// <summary>Sets the pictures and texts.</summary>
    private void SetupReward(Reward reward, bool isBest)
    {
        var (hero, rarity) = (HeroOf(reward), RarityOf(reward));
        var affinity = hero is null ? null : Data.Affinities.GetValueOrDefault(hero.AffinityId);
        var color = affinity is null ? PlainGround : Util.StringToColor(affinity.BaseColorHex);
        (Ground.Color, Back.Color, Glass.Color) = (color, color, affinity is null ? Color.White : Util.StringToColor(affinity.TextColorHex));
        Sign.Setup(hero?.AffinityId.GetIconAsset());
        (Back.Object.Active, Sun.Object.Active) = (isBest, isBest || rarity >= RarityWithBurst);
        Hero.Object.Active = hero is not null;
        (Picture.Object.Active, HeroPicture.Object.Active) = (hero is null, hero is null);
        if (hero is not null) Hero.Setup(Profile.Hero.TempHero(Data, reward.Id, 0, 0, 0, null));
        else
        {
            CardUtil.ShowPicture(Picture, false, reward.Type, reward.Id);
            CardUtil.ShowPicture(HeroPicture, true, reward.Type, reward.Id);
        }
        var name = LootUtils.NameOf(reward).ToUpperInvariant();
        NameText.Text = reward.Amount > 1 && reward.Type is not (LootItemType.Hero or LootItemType.Relic) ? Util.Format("{0:N0} {1}", reward.Amount, name) : name;
        for (var i = 0; i < Stars.Children.Count; i++) Stars.Children[i].Active = i < rarity;
    }

    /// <summary>The state before a reward appears.</summary>
    private void Hide()
    {
        SetAll(0);
        Effect.Transform.DestroyChildren();
        (Window.AnchoredPosition, Actor.AnchoredPosition) = (_windowPlace, _actorPlace);
        Flash.Color = Flash.Color.WithAlpha(0);
        TapText.Object.Active = false;
    }

    /// <summary>Completes the animation.</summary>
    private void ShowAtOnce()
    {
        Window.CancelTweens();
        Flash.CancelTweens();
        Hide();
        SetAll(1);
        TapText.Object.Active = true;
    }

    private void SetAll(float scale)
    {
        foreach (var part in new Transform[] { Window, Sun.Transform, Back.Transform, Actor, Ribbon.Transform }.Concat(Stars.Children.Select(static star => star.Transform)))
        {
            part.CancelTweens();
            part.LocalScale = new(scale);
        }
    }
}
