using System.Collections;
using Vantorial.Engine;

namespace QV;

public sealed partial class StoreManager
{
    /// <summary>Seconds before a list that couldn't be fetched is asked for again.</summary>
    private const float FetchDelay = 0.5f;

    private bool _isFetching;

    private ExpectedPurchase? _expected;

    /// <summary>Whether purchases that were interrupted are being redeemed.</summary>
    public bool IsProcessingUnfinished { get; private set; }

    /// <summary>Redeems and consumes what was paid, but didn't arrive: the game was closed meanwhile, or the purchase was paid later.</summary>
    public IEnumerator ProcessUnfinishedTransactions(float delay = 0)
    {
        if (delay > 0) yield return Wait.Real(delay);
        if (IsProcessingUnfinished) yield break;
        (IsProcessingUnfinished, _isFetching) = (true, true);
        Store.FetchUnfinishedTransactions();
        while (IsProcessingUnfinished) yield return null;
    }

    /// <summary>Lists the unfinished purchases for developers, without redeeming them.</summary>
    /// <param name="fetched">Called only if there are any.</param>
    public IEnumerator DebugFetchUnfinished(Action<IReadOnlyList<VendorPurchase>> fetched)
    {
        while (IsProcessingUnfinished) yield return null;
        var (events, isDone, found) = (IAPStoreEvents.Instance, false, (IReadOnlyList<VendorPurchase>)[]);
        void Take(IReadOnlyList<VendorPurchase> purchases) => (found, isDone) = (purchases, true);
        void Fail(string reason) => isDone = true;
        events.OnUnfinishedTransactionsFetched += Take;
        events.OnUnfinishedTransactionsFetchFailed += Fail;
        try
        {
            Store.FetchUnfinishedTransactions();
            while (!isDone) yield return null;
        }
        finally
        {
            events.OnUnfinishedTransactionsFetched -= Take;
            events.OnUnfinishedTransactionsFetchFailed -= Fail;
        }
        if (found.Count > 0) fetched(found);
    }

    /// <summary>Looks for unfinished purchases when the player has been away, but not in a battle.</summary>
    private IEnumerator RestoreSequence()
    {
        if (IsStartupCompleted && _purchase is null && !_isConsuming && _redeeming.Count == 0
            && SceneManager.Instance.CurrentScene != Scene.BattleTraversal) yield return ProcessUnfinishedTransactions();
    }

    private void OnUnfinishedTransactionsFetched(IReadOnlyList<VendorPurchase> purchases)
    {
        if (!_isFetching) return;
        _isFetching = false;
        StartRoutine(RedeemAll());

        IEnumerator RedeemAll()
        {
            List<VendorPurchase> restored = [];
            foreach (var bought in purchases)
            {
                // One after another. An order that can't be redeemed now doesn't stop the others.
                var expected = _expected is { Result.Done: false } wanted && wanted.ItemId == bought.ItemId ? wanted : null;
                var result = expected?.Result ?? new();
                yield return Redeem(bought, result);
                // A running subscription is reported each time, and brings nothing new.
                if (expected is null or { IsGivenUp: true } && result.Pack is { } pack
                    && (bought.ItemType != VendorPurchase.Subscription || pack.Rewards is { Count: > 0 })) restored.Add(bought);
            }
            IsProcessingUnfinished = false;
            if (restored.Count > 0) PurchasesRestored?.Invoke(restored);
        }
    }

    private void OnUnfinishedTransactionsFetchFailed(string reason)
    {
        World.Log.Warning($"the platform's store has no list of purchases: {reason}");
        if (!_isFetching) return;
        (IsProcessingUnfinished, _isFetching) = (false, false);
        if (IsBillingSupported) StartRoutine(ProcessUnfinishedTransactions(FetchDelay));
    }

    /// <summary>A product that the player wants, and the result for the first unfinished purchase of it.</summary>
    private sealed class ExpectedPurchase(string itemId)
    {
        public string ItemId => itemId;
        public OffersBuyResult Result { get; } = new();

        /// <summary>Whether the player has gone on before there was a result.</summary>
        public bool IsGivenUp { get; set; }
    }
}
