using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows how heroes are summoned, evolved, awakened and reset in the gallery, with the configured animations.
/// </summary>
public sealed class EvolutionPage : Component
{
    /// <summary>The scale of the card in the middle.</summary>
    private const float Large = 2.2f;

    private readonly AssetLoader _showLoader = new("Show");
    private Config.Hero _hero = null!;
    private HeroEvolutionRecipe? _recipe;
    private Routine? _show;

    [Set] public required SceneObject Card { get; init; }
    [Set] public required Label HeroName { get; init; }
    [Set] public required SceneObject Stars { get; init; }

    /// <summary>The layers behind the card and in front of everything.</summary>
    [Set] public required SceneObject Back { get; init; }
    [Set] public required SceneObject Front { get; init; }
    [Set] public required DarkenButton EvolveButton { get; init; }

    /// <summary>The initial hero.</summary>
    [Set] public string First { get; init; } = "r2_fire_warden";

    private static Data Data => ConfigManager.Data;

    private bool IsBusy => _show is { Ended: false };

    private CardPlace PlaceOfCard => CardPlace.Of(Card.Rect) with { Size = Card.Rect.Size * Large };

    // --- Actions

    public void Next() => Turn(1);

    public void Previous() => Turn(-1);

    public void Enter()
    {
        if (IsBusy) return;
        Back.Make(Data.Assets[_hero.GachaRevealFXAssetId].GetAssetPath()["templates/".Length..]);
        Card.Transform.LocalScale = Vector3.Zero;
        Card.Transform.ScaleTo(Large, 0.5f, Ease.BackOut);
    }

    public void Evolve()
    {
        if (_recipe is null) return;
        var next = Data.Heroes[Data.CraftingRecipes[_recipe.CraftingRecipeId!].HighlightedIds[0]];
        Play(_recipe.RevealFxAssetId, _recipe.RevealFxTemplateIds, _recipe.RevealFxTemplatePrefetch, PlaceOfCard, next);
    }

    public void Awaken() => Play(Data.HeroSettings.HeroAwakenAnimationAssetId, [], null, PlaceOfCard, _hero);

    public void BuyBack() => Play(Data.HeroSettings.HeroBuybackAnimationAssetId, [], null, PlaceOfCard, _hero);

    // --- Display

    protected override void OnFirstFrame()
    {
        var data = ShippedContent.Load();
        // Without a server there are no downloads.
        data.Bundles.Clear();
        ConfigManager.Instance.Use(data);
        Put(Data.Heroes[First]);
    }

    protected override void OnDestroyed()
    {
        _showLoader.ReleaseAll();
    }

    /// <summary>Switches to another hero, in its first form.</summary>
    private void Turn(int by)
    {
        if (IsBusy) return;
        var company = Data.Heroes.Values.Where(hero => hero is { HideInUi: false, AwakeningAlternateHeroIds.Count: 0 }).ToList();
        var first = _hero.AwakeningAlternateHeroIds is [var id, ..] ? Data.Heroes[id] : _hero;
        Put(company[(company.IndexOf(first) + by + company.Count) % company.Count]);
    }

    private void Put(Config.Hero hero)
    {
        _hero = hero;
        _recipe = Data.HeroEvolutionRecipes.GetValueOrDefault(hero.HeroId!)?[0];
        Dress(Card, hero);
        HeroName.Text = hero.Display.ToUpper()!;
        HeroPage.ShowStars(Stars, hero);
        EvolveButton.Disabled = _recipe is null;
    }

    private void Dress(SceneObject card, Config.Hero hero)
    {
        var affinity = $"{hero.AffinityId}".ToLowerInvariant();
        foreach (var (part, picture) in new[]
        {
            ("window", $"pictures/ui/card_window_{affinity}"), ("frame", $"pictures/ui/card_frame_{hero.RarityId}"),
            ("front", $"pictures/ui/card_front_{hero.RarityId}"),
            ("sign", $"pictures/icons/affinity_{affinity}"), ("portrait", hero.HeroAsset.GetPortraitAssetPath()),
            ("bust", hero.HeroAsset.GetPortraitAssetPath()),
        }) card.Find(part)!.Need<Image>().Picture = World.Service<Assets>().Get<Picture>(picture);
        card.Find("charge")!.Active = false;
    }

    private void Play(string assetId, List<string> templateIds, List<TemplatePrefetch>? prefetch, CardPlace from, Config.Hero becomes)
    {
        if (!IsBusy) _show = StartRoutine(Show(assetId, templateIds, prefetch, from, becomes));
    }

    private IEnumerator Show(string assetId, List<string> templateIds, List<TemplatePrefetch>? prefetch, CardPlace from, Config.Hero becomes)
    {
        yield return Load(_showLoader, assetId, prefetch);
        var show = Make(_showLoader, assetId, templateIds, Front);
        try
        {
            var view = show.Need<CardCelebrationView>();
            view.InputCardRoots[0].Need<HeroCard>().Setup(HeroOf(_hero, 0), this, showScrim: true, showSkin: false);
            view.OutputCardRoots[0].Need<HeroCard>().Setup(HeroOf(becomes, 1), this, showScrim: false, showSkin: false);
            foreach (var flight in show.GetAllBelow<CardFlight>()) flight.Setup(from, PlaceOfCard);
            while (show.GetAllBelow<AnimatedHero>().Exists(static hero => !hero.IsLoaded)) yield return null;
            view.InputCardRoots[1].Active = assetId == Data.HeroSettings.HeroBuybackAnimationAssetId;
            if (view.InputCardRoots[1].Active)
                view.InputCardRoots[1].Add(new Image
                {
                    Picture = World.Service<Assets>().Get<Picture>(Data.Currencies[_hero.BuybackCurrencyId!].LargeAsset!.GetAssetPath()),
                    KeepAspect = true
                });
            Card.Active = false;
            view.ReadyForAnimation();
            view.StartAnimation();
            while (view.CurrentState != CardCelebrationView.State.Finished) yield return null;
        }
        finally
        {
            Card.Active = true;
            show.Destroy();
        }
        if (becomes != _hero) Put(becomes);
    }

    private static Profile.Hero HeroOf(Config.Hero hero, int awakening) => Profile.Hero.TempHero(Data, hero.HeroId!, 0, 0, awakening, null);

    private static IEnumerator Load(AssetLoader loader, string assetId, List<TemplatePrefetch>? prefetch)
    {
        loader.ReleaseAll();
        loader.AddSync<ObjectTemplate>(Data.Assets[assetId]);
        TemplateUtilities.PrefetchAssets(loader, prefetch);
        yield return loader.WaitForLoad();
    }

    private static SceneObject Make(AssetLoader loader, string assetId, List<string> templateIds, SceneObject parent)
    {
        var created = loader.GetIdSync<ObjectTemplate>(assetId)!.Make(parent);
        created.Need<TemplateAssetView>().Setup(loader, templateIds);
        return created;
    }
}
