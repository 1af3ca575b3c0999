using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Plays the animation that its model provides, and closes when it ends. It can be sped up but not skipped.
/// </summary>
public sealed class CardCelebrationModalController : ModalController<CardCelebrationModalModel>
{
    private const double SkipRate = 10;

    private CardCelebrationView? _view;

    [Set] public required SceneObject MainPanel { get; init; }
    [Set] public required DarkenButton SkipButton { get; init; }

    public bool ReadyForAnimation => _view.Live()?.CurrentState == CardCelebrationView.State.Idle;

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        var (hero, recipe) = (ProfileManager.Player.Heroes!.Values.First(), ConfigManager.Data.HeroEvolutionRecipes.Values.First()[0]);
        var loader = new AssetLoader("CardCelebrationAsset");
        loader.AddSync<ObjectTemplate>(ConfigManager.Data.Assets[recipe.RevealFxAssetId]);
        TemplateUtilities.PrefetchAssets(loader, recipe.RevealFxTemplatePrefetch);
        yield return loader.WaitForLoad();
        var place = new CardPlace(new(World.Screen.Width / 2f, World.Screen.Height / 2f), new(114, 148));
        var card = CardCelebrationModalModel.CardOf(hero);
        callback(new CardCelebrationModalModel
        {
            RevealFxAssetLoader = loader, Animation = loader.GetIdSync<ObjectTemplate>(recipe.RevealFxAssetId)!, TemplateIds = recipe.RevealFxTemplateIds,
            InputPlace = place, OutputPlace = place, AutoAnimateOnAppear = true, InputCards = { card }, OutputCards = { card },
        });
    }

    public override IEnumerator SetupLayout()
    {
        var model = Model;
        var show = model.Animation.Make(MainPanel);
        _view = show.Need<CardCelebrationView>();
        _view.StateChangeCallback = OnStateChanged;
        Place(_view.InputCardRoots, model.InputCards, model.InputPlace, showScrim: true);
        Place(_view.OutputCardRoots, model.OutputCards, model.OutputPlace, showScrim: false);
        foreach (var (waypoint, place) in _view.WaypointTransforms.Zip(model.CardPositionSizes)) Move(waypoint, place);
        show.Need<TemplateAssetView>().Setup(model.RevealFxAssetLoader, model.TemplateIds, this);
        SkipButton.Setup(_ => OnSkipTapped());
        foreach (var flight in show.GetAllBelow<CardFlight>(inactiveToo: true)) flight.Setup(model.InputPlace, model.OutputPlace);
        while (show.GetAllBelow<AnimatedHero>().Exists(static hero => !hero.IsLoaded)) yield return null;
        yield return null;
        _view.ReadyForAnimation();
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        while (Model.AutoAnimateOnAppear && !ReadyForAnimation) yield return null;
    }

    public override void ControllerDidAppear()
    {
        if (Model.AutoAnimateOnAppear) StartAnimation();
        Model.RemoveFromStack = true;
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        World.Clock.Rate = 1;
        yield break;
    }

    /// <summary>If the modal isn't ready yet, the animation starts when it has appeared.</summary>
    public void StartAnimation()
    {
        if (ReadyForAnimation) _view!.StartAnimation();
        else Model.AutoAnimateOnAppear = true;
    }

    public override void OnScrimPressedCallback() => OnSkipTapped();

    protected override void OnDestroyed()
    {
        World.Clock.Rate = 1;
        if (SceneModel is CardCelebrationModalModel model) model.RevealFxAssetLoader.ReleaseAll();
        base.OnDestroyed();
    }

    private void OnSkipTapped()
    {
        if (_view.Live()?.CurrentState == CardCelebrationView.State.Animating) World.Clock.Rate = SkipRate;
    }

    private void OnStateChanged(CardCelebrationView.State state)
    {
        World.Log.Info($"Card Modal State: {state}");
        if (state != CardCelebrationView.State.Finished) return;
        _view!.StateChangeCallback = null;
        ModalManager.Instance.PopModal();
    }

    /// <summary>
    /// Hides slots without a card. Slots that are hero cards themselves show the hero. The animation moves those and the
    /// slots in a flight; all others are placed over the cards of the screen below.
    /// </summary>
    private void Place(List<SceneObject> slots, List<string> cards, CardPlace place, bool showScrim)
    {
        for (var i = 0; i < slots.Count; i++)
        {
            slots[i].Active = i < cards.Count && cards[i] != "";
            if (!slots[i].Active) continue;
            if (slots[i].Get<HeroCard>() is { } card && GenericCardId.Parse(cards[i]) is { Kind: Config.LootItemType.Hero } hero)
            {
                card.Setup(Profile.Hero.TempHero(ConfigManager.Data, hero.Id, 0, hero.Level, hero.Awakening, Model.SkinId), this, showScrim, showSkin: true);
                continue;
            }
            slots[i].GetOrAdd<TemplateAssetGenericCard>().GenericCardId = cards[i];
            if (slots[i].GetAbove<CardFlight>() is null) Move(slots[i].Rect, place);
        }
    }

    private void Move(LayoutRect rect, CardPlace place)
    {
        var parent = rect.Object.Parent!.Transform;
        if (World.Renderer.TryToLocal(parent, place.Middle, out var at)) rect.Position = parent.ToWorld(new(at, 0));
        rect.SizeDelta = place.Size;
    }
}
