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
public sealed class QuestClaimModalController : RevealModalController<QuestClaimModalModel>
{
    private const float FadeSeconds = 0.1f;

    private readonly Dictionary<string, SceneObject> _questFxLookup = [];
    private int _resultIndex;

    [Set] public required RewardPile Pile { get; init; }

    /// <summary>Fades in with the effect of a quest.</summary>
    [Set] public required Group ParticlesImage { get; init; }

    /// <summary>The parent of the quests' own effects.</summary>
    [Set] public required SceneObject FxRoot { get; init; }

    private List<QuestClaimResult> Results => Model.QuestClaimResults;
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
        if (Model.QuestClaimResponse is { } response)
        {
            yield return response;
            var results = response.Payload?.Results ?? [];
            if (LootUtils.CoalesceRewards(results.SelectMany(static result => result.Rewards), sortByType: false, null).Count > 0)
                Results.AddRange(QuestClaimModalModel.Presented(results));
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
            if (EffectOf(result) is not { } effect || _questFxLookup.ContainsKey(result.QuestId)
                || AssetLoader.GetSync<ObjectTemplate>(effect) is not { } template)
                continue;
            _questFxLookup[result.QuestId] = template.Make(FxRoot);
            _questFxLookup[result.QuestId].Active = false;
        }
        if (Result is { } first) Pile.Add(first.Rewards);
        Model.RemoveFromStack = Pile.IsEmpty;
        SetupDone = true;
        yield break;
    }

    public override void ControllerDidAppear()
    {
        if (Pile.IsEmpty)
        {
            // A modal that was opened meanwhile replaces this one by itself, and must not be closed in its place.
            if (ModalManager.Instance.ModalStack.LastOrDefault()?.Model == Model) CloseNow();
        }
        else StartReveal(Reveal(0));
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition) => StopEffect(Result, 0);

    public override void ControllerDidDisappear()
    {
        Pile.Recycle();
        Model.Callback?.Invoke();
    }

    protected override void Continue()
    {
        if (Results.Count == 0)
        {
            CloseNow();
            return;
        }
        var delay = CancelReveal() ? PAUSE_DURATION : 0;
        if (_resultIndex + 1 >= Results.Count)
        {
            Pile.SendAway(delay);
            CloseAfter(delay + RewardPile.LeaveSeconds);
            return;
        }
        StartRoutine(StopEffect(Result, delay));
        Pile.SendAway(delay);
        _resultIndex++;
        Pile.Add(Result!.Rewards);
        StartReveal(Reveal(delay + RewardPile.LeaveSeconds));
    }

    // --- Pages

    private IEnumerator Reveal(float initialDelay)
    {
        if (initialDelay > 0) yield return Wait.Seconds(initialDelay);
        yield return Pile.Grow();
        StartRoutine(StartEffect(Result!));
        yield return Pile.Spread();
    }

    /// <returns>Whether a reveal was running.</returns>
    private bool CancelReveal()
    {
        if (!CutReveal()) return false;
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
