using System.Collections;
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
    private const float PAUSE_DURATION = 0.3f, FadeSeconds = 0.1f;

    private readonly Dictionary<string, SceneObject> _questFxLookup = [];
    private Routine? _revealRoutine;
    private InputBlocker? _inputBlocker;
    private int _resultIndex;
    private bool _setupDone, _dismissing;

    [Set] public required DarkenButton TapHandler { get; init; }

    [Set] public required RewardPile Pile { get; init; }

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
        foreach (var result in Results)
        {
            if (EffectOf(result) is not { } effect || _questFxLookup.ContainsKey(result.QuestId) || AssetLoader.GetSync<ObjectTemplate>(effect) is not { } template) continue;
            _questFxLookup[result.QuestId] = template.Make(FxRoot);
            _questFxLookup[result.QuestId].Active = false;
        }
        if (Result is { } first) Pile.Add(first.Rewards);
        Model!.RemoveFromStack = Pile.IsEmpty;
        _setupDone = true;
        yield break;
    }

    public override void ControllerDidAppear()
    {
        if (Pile.IsEmpty)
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
        Pile.Recycle();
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
            Pile.SendAway(delay);
            _inputBlocker = BlockableEventSystem.Instance.ModalInputBlocker();
            StartRoutine(WaitThenDismiss(delay + RewardPile.LeaveSeconds));
            return;
        }
        StartRoutine(StopEffect(Result, delay));
        Pile.SendAway(delay);
        _resultIndex++;
        Pile.Add(Result!.Rewards);
        _revealRoutine = StartRoutine(Reveal(delay + RewardPile.LeaveSeconds));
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

    private IEnumerator Reveal(float initialDelay)
    {
        if (initialDelay > 0) yield return Wait.Seconds(initialDelay);
        yield return Pile.Grow();
        StartRoutine(StartEffect(Result!));
        yield return Pile.Spread();
        _revealRoutine = null;
    }

    /// <returns>Whether a reveal was running.</returns>
    private bool CutReveal()
    {
        if (_revealRoutine is not { } running) return false;
        running.Stop();
        _revealRoutine = null;
        Pile.Cancel();
        return true;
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
