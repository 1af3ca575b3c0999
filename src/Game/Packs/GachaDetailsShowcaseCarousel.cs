using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Presents the heroes and other contents of a pack one after another: a figure, a card that changes between its first
/// and its highest level, or a view from the configuration, each with a message.
/// </summary>
public sealed class GachaDetailsShowcaseCarousel : Component
{
    private const float SlideSeconds = 1, PauseSeconds = 1 / 3f, FadeSeconds = 0.2f, MessageSeconds = 0.5f, DropSeconds = 0.3f, CurtainSeconds = 0.4f;

    /// <summary>The distance from which the first figure drops.</summary>
    private const float DropHeight = 40;

    /// <summary>The templates of showcases that have been loaded since the set-up.</summary>
    private readonly Dictionary<string, AssetLoader> _prefabLoaders = [];

    private HeroCard? _card;
    private Routine? _rotation, _levels;
    private bool _advance;
    private Vector2 _cardPlace;
    private IReadOnlyList<Showcase> _showcases = [];
    private AssetLoader _assets = null!;

    [Set] public required AnimatedHero Hero { get; init; }

    /// <summary>The parent of the figure or of what is shown in its place.</summary>
    [Set] public required LayoutRect Stage { get; init; }

    // They are closed until the screen has appeared.
    [Set] public required LayoutRect LeftCurtain { get; init; }
    [Set] public required LayoutRect RightCurtain { get; init; }

    /// <summary>Shown if the pack has no showcases, and for those without a hero or a view.</summary>
    [Set] public required AsyncImage StageImage { get; init; }

    /// <summary>The parent of the view that a showcase has in place of a hero.</summary>
    [Set] public required SceneObject PrefabPlace { get; init; }

    /// <summary>Covers the stage while showcases fade.</summary>
    [Set] public required Image Ink { get; init; }

    [Set] public required LayoutRect CardPlace { get; init; }
    [Set] public required Group Message { get; init; }
    [Set] public required Label MessageTitle { get; init; }
    [Set] public required Label MessageBody { get; init; }
    [Set] public required DarkenButton AdvanceButton { get; init; }
    [Set] public required PagingIndicator Dots { get; init; }

    public int ShowcaseIndex { get; private set; }

    private Vector2 OutOfView => new(Rect.Width + Stage.Width / 2, 0);

    /// <summary>Shows the given showcase at once, and then one after another. The others are loaded before they are shown.</summary>
    /// <param name="assets">Has loaded the first one.</param>
    public void Setup(IReadOnlyList<Showcase> showcases, int index, Asset? pack, AssetLoader assets)
    {
        (_showcases, _assets, ShowcaseIndex) = (showcases, assets, index < showcases.Count ? index : 0);
        if (_cardPlace == default) _cardPlace = CardPlace.AnchoredPosition;
        AdvanceButton.Setup(_ => _advance = true);
        AdvanceButton.Object.Active = Dots.Object.Active = showcases.Count > 1;
        Dots.PageCount = showcases.Count;
        StageImage.Setup(pack);
        _rotation?.Stop();
        StopMoving();
        Show(showcases.ElementAtOrDefault(ShowcaseIndex));
        if (showcases.Count > 1) _rotation = StartRoutine(AutoRotate());
    }

    public IEnumerator Drop()
    {
        LeftCurtain.MoveTo(new Vector2(-LeftCurtain.Width, 0), CurtainSeconds, Ease.InOut);
        RightCurtain.MoveTo(new Vector2(RightCurtain.Width, 0), CurtainSeconds, Ease.InOut);
        Stage.AnchoredPosition = new(0, DropHeight);
        yield return Stage.MoveTo(Vector2.Zero, DropSeconds, Ease.BackOut);
    }

    /// <summary>Returns the card to its pool.</summary>
    public void ReturnCard()
    {
        _levels?.Stop();
        _card.Live()?.Destroy();
        _card = null;
    }

    /// <summary>Ends a transition that was interrupted.</summary>
    private void StopMoving()
    {
        Stage.CancelTweens();
        CardPlace.CancelTweens();
        Message.CancelTweens();
        Ink.CancelTweens();
        (Stage.AnchoredPosition, CardPlace.AnchoredPosition, Message.Opacity) = (Vector2.Zero, _cardPlace, 1);
        (Ink.Color, _advance) = (Ink.Color.WithAlpha(0), false);
    }

    private IEnumerator AutoRotate()
    {
        var interval = ConfigManager.Data.Settings.GachaShowcaseRefreshIntervalSeconds;
        while (true)
        {
            var (from, next, end) = (_showcases[ShowcaseIndex], (ShowcaseIndex + 1) % _showcases.Count, Clock.Time + interval);
            yield return LoadPrefab(_showcases[next].TemplatePrefabId);
            while (!_advance && Clock.Time < end) yield return null;
            yield return from.FadeTransition || _showcases[next].FadeTransition ? FadeTo(next) : SlideTo(next);
            _advance = false;
        }
    }

    private IEnumerator LoadPrefab(string? id)
    {
        if (string.IsNullOrEmpty(id)) yield break;
        if (!_prefabLoaders.TryGetValue(id, out var loader))
        {
            loader = _prefabLoaders[id] = new($"showcase {id}");
            TemplateUtilities.PrefetchAssets(loader, [new(TemplateSymbolType.TemplatePrefab, id)]);
        }
        // Not WaitForLoad, which runs once: the rotation may have been restarted while it was waiting.
        while (!loader.IsLoaded) yield return null;
    }

    protected override void OnDestroyed()
    {
        foreach (var loader in _prefabLoaders.Values) loader.ReleaseAll();
    }

    private IEnumerator FadeTo(int next)
    {
        yield return Ink.FadeTo(1, FadeSeconds);
        Show(_showcases[ShowcaseIndex = next]);
        yield return Wait.Seconds(FadeSeconds);
        yield return Ink.FadeTo(0, FadeSeconds);
    }

    private IEnumerator SlideTo(int next)
    {
        var changesMessage = TextsOf(_showcases[next]) != (MessageTitle.Text, MessageBody.Text);
        if (changesMessage) Message.FadeTo(0, MessageSeconds);
        CardPlace.MoveTo(_cardPlace - OutOfView, SlideSeconds, Ease.In);
        yield return Stage.MoveTo(OutOfView, SlideSeconds, Ease.In);
        Show(_showcases[ShowcaseIndex = next]);
        yield return Wait.Seconds(PauseSeconds);
        if (changesMessage) Message.FadeTo(1, MessageSeconds);
        CardPlace.MoveTo(_cardPlace, SlideSeconds, Ease.Out);
        yield return Stage.MoveTo(Vector2.Zero, SlideSeconds, Ease.Out);
    }

    private void Show(Showcase? showcase)
    {
        Dots.SelectedPage = ShowcaseIndex;
        (MessageTitle.Text, MessageBody.Text) = TextsOf(showcase);
        Message.Object.Active = MessageTitle.Text != "" && MessageBody.Text != "";
        ReturnCard();
        PrefabPlace.Transform.DestroyChildren();
        var prefab = ConfigManager.Data.TemplatePrefabs.GetValueOrDefault(showcase?.TemplatePrefabId ?? "");
        if (prefab is not null)
        {
            var assets = _prefabLoaders.GetValueOrDefault(showcase!.TemplatePrefabId!) ?? _assets;
            assets.NeedAsset<ObjectTemplate>(prefab.AssetId).Make(PrefabPlace).Need<TemplateAssetView>().Setup(assets, prefab.TemplateIds);
        }
        var hero = showcase is null or { HeroMode: ShowcaseHeroMode.Hide }
            ? null
            : ConfigManager.Data.Heroes.GetValueOrDefault(showcase.HeroIds.FirstOrDefault() ?? "");
        (Hero.Object.Active, StageImage.Object.Active) = (hero is not null, hero is null && prefab is null);
        if (hero is null) return;
        Hero.Setup(ProfileHeroForConfig(hero, maxLevel: true));
        if (showcase!.HeroMode == ShowcaseHeroMode.Animated) return;
        _card = ChromeManager.Instance.Cards.MediumCardForHero(ProfileHeroForConfig(hero, maxLevel: true));
        _card.Object.SetParent(CardPlace.Object);
        _card.Rect.Fill();
        _card.Button.Setup(_ => CardUtil.Open(NavigationUtil.Need($"HeroCardDetails/{hero.HeroId}/{hero.LevelMax + 1}:{hero.AwakeningMaxLevel}")));
        _levels = StartRoutine(ToggleLevel(hero));
    }

    private IEnumerator ToggleLevel(Config.Hero hero)
    {
        for (var isMax = false; ; isMax = !isMax)
        {
            yield return Wait.Seconds((float)ConfigManager.Data.Settings.GachaShowcaseLevelToggleSeconds);
            _card!.Setup(ProfileHeroForConfig(hero, isMax), this, showScrim: false, showSkin: true);
        }
    }

    private static Profile.Hero ProfileHeroForConfig(Config.Hero hero, bool maxLevel) =>
        Profile.Hero.TempHero(ConfigManager.Data, hero.HeroId!, 0, maxLevel ? hero.LevelMax : 0, maxLevel ? hero.AwakeningMaxLevel : 0, null);

    private static (string Title, string Body) TextsOf(Showcase? showcase) => ($"{showcase?.MessageTitle}", $"{showcase?.MessageBody}");
}
