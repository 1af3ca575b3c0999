using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Each claimed quest is a page: its reward cards grow in the middle and fly into a row. A tap turns to the next page, and
/// closes the modal after the last one.
/// </summary>
public sealed class QuestClaimModalController : ModalController<QuestClaimModalModel>
{
    private const float MOVE_DURATION = 0.6f, QUICK_MOVE_DURATION = 0.3f, PAUSE_DURATION = 0.3f, PopSeconds = 0.25f, FadeSeconds = 0.1f;

    /// <summary>The width of a card relative to its height.</summary>
    private const float CardAspect = 0.785f;

    /// <summary>Where leaving cards fly to, above the middle.</summary>
    private const float AwayHeight = 1000;

    /// <summary>More cards than this can be scrolled.</summary>
    private const int MostCardsInView = 2;

    private readonly List<ItemCard> _resultCards = [];
    private readonly Dictionary<ItemCard, SceneObject> _cardsToLayoutHolders = [];
    private readonly Dictionary<string, SceneObject> _questFxLookup = [];
    private Vector2 _cardSize;
    private Routine? _revealRoutine;
    private InputBlocker? _inputBlocker;
    private int _resultIndex;
    private bool _setupDone, _dismissing;

    [Set] public required DarkenButton TapHandler { get; init; }

    /// <summary>The parent of leaving cards.</summary>
    [Set] public required LayoutRect DestroyPanel { get; init; }

    /// <summary>The area in the middle where the cards appear. Its height is that of a card.</summary>
    [Set] public required LayoutRect CardRoot { get; init; }

    [Set] public required ScrollView HorizontalScrollRect { get; init; }

    /// <summary>The row with a slot for each card.</summary>
    [Set] public required LayoutRect HorizontalLayout { get; init; }

    /// <summary>Fades in with the effect of a quest.</summary>
    [Set] public required Group ParticlesImage { get; init; }

    /// <summary>The parent of the quests' own effects.</summary>
    [Set] public required SceneObject FxRoot { get; init; }

    private List<QuestClaimResult> Results => Model!.QuestClaimResults;
    private QuestClaimResult? Result => Results.ElementAtOrDefault(_resultIndex);

    public override string GetName() => nameof(QuestClaimModalController);

    public override SceneModel DebugSceneModel()
    {
        var (currencies, quests) = (ConfigManager.Data.Currencies.Keys.ToList(), ConfigManager.Data.Quests.Keys.ToList());
        return QuestClaimModalModel.RewardsWithQuestClaimResults(new[] { 10, 20, 30 }.Select(amount => new QuestClaimResult(Pick(quests),
            [.. Enumerable.Range(0, 10).Select(_ => new Reward(Pick(currencies), LootItemType.Currency, amount))])));

        string Pick(List<string> ids) => ids[World.Random.Next(ids.Count)];
    }

    public override IEnumerator SetupAssetDependencies()
    {
        if (Model!.QuestClaimResponse is { } response)
        {
            yield return response;
            var results = response.Payload?.Results ?? [];
            if (LootUtils.CoalesceRewards(results.SelectMany(static result => result.Rewards), sortByType: false, null).Count > 0) Results.AddRange(QuestClaimModalModel.Presented(results));
            Model.QuestClaimResponse = null;
        }
        foreach (var result in Results)
            if (EffectOf(result) is { } effect) AssetLoader.AddSync<ObjectTemplate>(effect);
    }

    public override IEnumerator SetupLayout()
    {
        TapHandler.Setup(_ => OnTapHandlerTapped());
        ParticlesImage.Opacity = 0;
        _cardSize = new(CardAspect * CardRoot.Height, CardRoot.Height);
        foreach (var result in Results)
        {
            if (EffectOf(result) is not { } effect || _questFxLookup.ContainsKey(result.QuestId) || AssetLoader.GetSync<ObjectTemplate>(effect) is not { } template) continue;
            _questFxLookup[result.QuestId] = template.Make(FxRoot);
            _questFxLookup[result.QuestId].Active = false;
        }
        if (Result is { } first) SetupPage(first);
        Model!.RemoveFromStack = _resultCards.Count == 0;
        _setupDone = true;
        yield break;
    }

    public override void ControllerDidAppear()
    {
        if (_resultCards.Count == 0)
        {
            // A modal that was opened meanwhile replaces this one by itself, and must not be closed in its place.
            if (ModalManager.Instance.ModalStack.LastOrDefault()?.Model == Model) CloseNow();
        }
        else _revealRoutine = StartRoutine(Reveal(0));
    }

    public override void BackButtonCallback()
    {
        if (_setupDone && !_dismissing) CloseNow();
    }

    public override void OnScrimPressedCallback() => OnTapHandlerTapped();

    public override IEnumerator ControllerWillDisappear()
    {
        _revealRoutine?.Stop();
        yield break;
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition) => StopEffect(Result, 0);

    public override void ControllerDidDisappear()
    {
        foreach (var card in _resultCards) card.Live()?.Destroy();
        Model!.Callback?.Invoke();
    }

    protected override void OnDestroyed()
    {
        _inputBlocker?.Dispose();
        base.OnDestroyed();
    }

    public void OnTapHandlerTapped()
    {
        if (!_setupDone || _dismissing) return;
        if (Results.Count == 0)
        {
            _dismissing = true;
            CloseNow();
            return;
        }
        var delay = CutReveal() ? PAUSE_DURATION : 0;
        if (_resultIndex + 1 >= Results.Count)
        {
            _dismissing = true;
            SendAway(delay);
            _inputBlocker = BlockableEventSystem.Instance.ModalInputBlocker();
            StartRoutine(WaitThenDismiss(delay + QUICK_MOVE_DURATION));
            return;
        }
        StartRoutine(StopEffect(Result, delay));
        SendAway(delay);
        _resultIndex++;
        SetupPage(Result!);
        _revealRoutine = StartRoutine(Reveal(delay + QUICK_MOVE_DURATION));
    }

    private void CloseNow() => base.OnScrimPressedCallback();

    private IEnumerator WaitThenDismiss(float delay)
    {
        Model!.Dismissible = true;
        yield return Wait.Seconds(delay);
        _inputBlocker?.Dispose();
        _inputBlocker = null;
        ModalManager.Instance.PopModal();
    }

    // --- Pages

    /// <summary>Piles up the cards in the middle, invisible, and creates their slots in the row.</summary>
    private void SetupPage(QuestClaimResult page)
    {
        CardRoot.LocalScale = Vector3.Zero;
        foreach (var reward in page.Rewards)
        {
            if (CardFor(reward) is not { } card) continue;
            var holder = new SceneObject("holder", HorizontalLayout.Object, layout: true);
            var size = holder.Add<LayoutElement>();
            (size.PreferredWidth, size.PreferredHeight) = (_cardSize.X, _cardSize.Y);
            // The slots spread from the middle to both sides.
            if (_resultCards.Count % 2 == 0) holder.SiblingIndex = 0;
            foreach (var button in card.Object.GetAllBelow<DarkenButton>(inactiveToo: true))
            {
                button.Reset();
                button.Enabled = false;
            }
            Place(card, CardRoot.Object);
            _resultCards.Add(card);
            _cardsToLayoutHolders[card] = holder;
        }
        if (_resultCards is [var first, ..]) first.Object.SiblingIndex = CardRoot.Object.Children.Count - 1;
        HorizontalScrollRect.Horizontal = _resultCards.Count > MostCardsInView;
        World.Layout.Rebuild(HorizontalLayout);
        HorizontalScrollRect.HorizontalNormalizedPosition = 0.5f;
    }

    private IEnumerator Reveal(float initialDelay)
    {
        var scrolls = HorizontalScrollRect.Horizontal;
        HorizontalScrollRect.Horizontal = false;
        if (initialDelay > 0) yield return Wait.Seconds(initialDelay);
        CardRoot.ScaleTo(1, PopSeconds, Ease.BackOut);
        yield return Wait.Seconds(PopSeconds);

        StartRoutine(StartEffect(Result!));
        foreach (var card in _resultCards) card.Transform.MoveTo(PlaceIn(CardRoot, _cardsToLayoutHolders[card]), MOVE_DURATION, Ease.In);
        yield return Wait.Seconds(MOVE_DURATION);
        yield return null;

        foreach (var card in _resultCards) Place(card, _cardsToLayoutHolders[card]);
        HorizontalScrollRect.Horizontal = scrolls;
        _revealRoutine = null;
    }

    /// <returns>Whether a reveal was running.</returns>
    private bool CutReveal()
    {
        if (_revealRoutine is not { } running) return false;
        running.Stop();
        _revealRoutine = null;
        CardRoot.CancelTweens();
        foreach (var card in _resultCards) card.Transform.CancelTweens();
        return true;
    }

    /// <summary>Moves the cards from their slots over the upper edge.</summary>
    private void SendAway(float delay)
    {
        foreach (var card in _resultCards)
        {
            var place = PlaceIn(DestroyPanel, _cardsToLayoutHolders[card]);
            card.Object.SetParent(DestroyPanel.Object);
            card.Rect.AnchorMin = card.Rect.AnchorMax = new(0.5f);
            card.Rect.SizeDelta = _cardSize;
            (card.Transform.LocalScale, card.Transform.LocalPosition) = (Vector3.One, place);
            card.Transform.MoveTo(place with { Y = AwayHeight }, QUICK_MOVE_DURATION, Ease.In, delay, then: card.Destroy);
        }
        _resultCards.Clear();
        foreach (var holder in _cardsToLayoutHolders.Values)
        {
            holder.SetParent(null);
            holder.Destroy();
        }
        _cardsToLayoutHolders.Clear();
    }

    private static Vector3 PlaceIn(Transform space, SceneObject holder) => holder.Rect.ToSpaceOf(space, new(holder.Rect.Box.Center, 0));

    private static void Place(ItemCard card, SceneObject parent)
    {
        card.Object.SetParent(parent);
        card.Rect.Pivot = new(0.5f);
        card.Rect.Fill();
        card.Object.Active = true;
    }

    private ItemCard? CardFor(Reward reward)
    {
        try { return LootUtils.PresentationCardForReward(reward, track: false); }
        catch (KeyNotFoundException error)
        {
            World.Log.Error($"there is no card for {reward.Type} {reward.Id}: {error.Message}");
            return null;
        }
    }

    // --- The light behind them, and the quest's own effect

    private static Asset? EffectOf(QuestClaimResult result) => ConfigManager.Data.Quests.GetValueOrDefault(result.QuestId)?.ClaimFxAsset;

    private IEnumerator StartEffect(QuestClaimResult page)
    {
        if (_questFxLookup.GetValueOrDefault(page.QuestId) is { } effect) effect.Active = true;
        yield return ParticlesImage.FadeTo(1, FadeSeconds, unscaled: true);
    }

    private IEnumerator StopEffect(QuestClaimResult? page, float delay)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        yield return ParticlesImage.FadeTo(0, FadeSeconds, unscaled: true);
        if (_questFxLookup.GetValueOrDefault(page?.QuestId ?? "") is { } effect) effect.Active = false;
    }
}
