using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Opens crates one after another. Each crate's card turns over, then its contents fly into a row. A tap goes on to the next crate.</summary>
public sealed class CrateRedeemModalController : RevealModalController<CrateRedeemModalModel>
{
    private const float FadeSeconds = 0.1f;

    private readonly Dictionary<CrateResult, SceneObject> _redeemFxLookup = new(ReferenceEqualityComparer.Instance);

    /// <summary>By id. A release that arrives while the modal is open may lack them.</summary>
    private readonly Dictionary<string, Crate> _crates = [];

    private int _crateIndex;

    [Set] public required RevealCard Card { get; init; }
    [Set] public required RewardPile Pile { get; init; }

    /// <summary>The parent of the crates' own effects.</summary>
    [Set] public required SceneObject FxRoot { get; init; }

    [Set] public required Group RedeemMessage { get; init; }
    [Set] public required Label RedeemMessageLabel { get; init; }

    private IReadOnlyList<CrateResult> Results => Model.Results;
    private CrateResult Result => Results[_crateIndex];

    public override string GetName() => nameof(CrateRedeemModalController);

    public override SceneModel DebugSceneModel() => DebugModel();

    /// <summary>Returns made-up contents for every kind of crate.</summary>
    public static SceneModel DebugModel()
    {
        var data = ConfigManager.Data;
        var prizes = new (LootItemType Type, string Id, int Amount)[]
        {
            (LootItemType.Catalyst, data.Catalysts.Keys.First(), 8),
            (LootItemType.Currency, data.Settings.GoldCurrencyId, 4000),
            (LootItemType.Relic, data.Relics.Keys.First(), 0),
            (LootItemType.Currency, data.Settings.HardCurrencyId, 5),
        };
        return new CrateRedeemModalModel([.. data.Crates.Keys.Index().Select(crate =>
        {
            var contents = prizes[..(crate.Index % prizes.Length + 1)];
            return new CrateResult(crate.Item, [.. contents.Select(static prize => prize.Type)],
                [.. contents.Select(static prize => prize.Id)], [.. contents.Select(static prize => prize.Amount)]);
        })]);
    }

    public override IEnumerator SetupAssetDependencies()
    {
        if (Model.Response is { } response)
        {
            yield return response;
            var all = response.Payload?.Results ?? [];
            foreach (var result in all) Analytics.Instance.CrateRedeem(result.CrateId);
            // This release may lack a crate.
            Model.Results = all.FindAll(static result => result.LootItemIds.Count > 0 && ConfigManager.Data.Crates.ContainsKey(result.CrateId));
        }
        foreach (var result in Results) _crates[result.CrateId] = ConfigManager.Data.Crates[result.CrateId];
        foreach (var crate in _crates.Values)
            if (crate.RedeemFXAsset is { } effect) AssetLoader.AddSync<ObjectTemplate>(effect);
    }

    public override IEnumerator SetupLayout()
    {
        TapHandler.Setup(_ => OnTapHandlerTapped());
        RedeemMessage.Opacity = 0;
        Model.RemoveFromStack = Results.Count == 0;
        if (Results.Count > 0) SetupCrate();
        SetupDone = true;
        yield break;
    }

    public override void ControllerDidAppear()
    {
        if (Results.Count > 0) StartReveal(Reveal(0));
        // A modal that was opened meanwhile replaces this one by itself, and must not be closed in its place.
        else if (ModalManager.Instance.ModalStack.LastOrDefault()?.Model == Model) CloseNow();
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition) { yield return Card.FadeLight(0); }

    public override void ControllerDidDisappear()
    {
        Pile.Recycle();
        Card.Recycle();
    }

    /// <summary>Shows the next crate. A running reveal is cut short.</summary>
    protected override void Continue()
    {
        if (Results.Count == 0) return;
        var delay = CancelReveal() ? PAUSE_DURATION : 0;
        Pile.SendAway(delay);
        if (_crateIndex + 1 >= Results.Count)
        {
            CloseAfter(delay + RewardPile.LeaveSeconds);
            return;
        }
        StopEffect(Result);
        _crateIndex++;
        SetupCrate();
        StartReveal(Reveal(delay + RewardPile.LeaveSeconds));
    }

    private void SetupCrate()
    {
        var result = Result;
        Card.Setup(ChromeManager.Instance.Cards.CardForCrate(CrateOf(result), 1, showScrim: false, track: false));
        Pile.Add(result.LootItemIds.Select((id, place) => new Reward(id, result.LootItemTypes[place], result.LootItemAmounts[place])));
    }

    private IEnumerator Reveal(float initialDelay)
    {
        if (initialDelay > 0) yield return Wait.Seconds(initialDelay);
        yield return Card.Reveal();
        Card.Object.Active = false;
        StartEffect(Result);
        yield return Pile.Grow();
        yield return Pile.Spread();
    }

    /// <returns>Whether a reveal was running.</returns>
    private bool CancelReveal()
    {
        if (!CutReveal()) return false;
        Card.Finish();
        Card.Object.Active = false;
        Pile.Cancel();
        StartEffect(Result);
        return true;
    }

    private Crate CrateOf(CrateResult result) => _crates[result.CrateId];

    /// <summary>A message that is the same for the next crate stays.</summary>
    private void StartEffect(CrateResult result)
    {
        var message = $"{CrateOf(result).RedeemMessage}";
        RedeemMessageLabel.Text = message;
        RedeemMessage.FadeTo(message == "" ? 0 : 1, FadeSeconds, unscaled: true);
        if (_redeemFxLookup.ContainsKey(result) || CrateOf(result).RedeemFXAsset is not { } effect
            || AssetLoader.GetSync<ObjectTemplate>(effect) is not { } template)
            return;
        _redeemFxLookup[result] = template.Make(FxRoot);
    }

    private void StopEffect(CrateResult result)
    {
        if (_redeemFxLookup.Remove(result, out var effect)) effect.Live()?.Destroy();
        Card.FadeLight(0);
        if ($"{CrateOf(result).RedeemMessage}" != $"{CrateOf(Results[_crateIndex + 1]).RedeemMessage}") RedeemMessage.FadeTo(0, FadeSeconds, unscaled: true);
    }
}
