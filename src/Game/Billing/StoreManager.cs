using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Buys products for money: the platform's store takes the money, the server redeems the receipt, and then the purchase is
/// consumed. Nothing of a purchase is kept on the device, so what was interrupted is taken up again from the store's list.
/// </summary>
public sealed partial class StoreManager : Singleton<StoreManager>, IStaticLocalizer
{
    private static readonly LocalizedString IAP_TITLE = LocalizedString.Create("IAP_TITLE", "In-App Purchase");
    private static readonly LocalizedString IAP_SERVICE_UNAVAILABLE_MESSAGE =
        LocalizedString.Create("IAP_SERVICE_UNAVAILABLE_MESSAGE", "Service temporarily unavailable. Please try again later.");
    private static readonly LocalizedString IAP_PURCHASE_IN_PROGRESS_MESSAGE =
        LocalizedString.Create("IAP_PURCHASE_IN_PROGRESS_MESSAGE", "Product purchase in-progress. Sorry for the delay.");
    private static readonly LocalizedString SignInTitle = LocalizedString.CreateString("Store Sign-in Needed");
    private static readonly LocalizedString SignInBody = LocalizedString.CreateString("Please sign in to the store on your device to make purchases.");

    /// <summary>Seconds between two attempts to connect.</summary>
    private const float ConnectDelay = 1;

    private static Data Data => ConfigManager.Data;

    private Routine? _connection;

    private IStore Store => World.Service<StoreProvider>().Store;

    /// <summary>Whether prices are known, and everything that was paid before has arrived.</summary>
    public bool IsStartupCompleted { get; private set; }

    public bool IsBillingSupported { get; private set; }

    /// <summary>Connects to the platform's store, unless that has happened since the game was started.</summary>
    public void Connect()
    {
        if (_connection is null) _connection = StartRoutine(Steps());

        IEnumerator Steps()
        {
            // Not in the first frame, in which this instance is still being created.
            do yield return null;
            while (!ThriftServer.Instance.IsAuthenticated);
            while (!Store.Setup()) yield return Wait.Real(ConnectDelay);
        }
    }

    /// <summary>Tells the player that something is paid, but can't be granted yet. It stays in the platform's store until then.</summary>
    public static void ExplainDelay() =>
        ErrorPopup.ShowAlertOne($"{IAP_TITLE}", $"{IAP_PURCHASE_IN_PROGRESS_MESSAGE}", $"{LocalizedButtonStrings.OK_UPPERCASE}");

    /// <summary>
    /// Ends everything when the game restarts. A purchase that was under way counts as cancelled. If it was paid, it arrives after
    /// the next connection.
    /// </summary>
    public void HandleAppRestart()
    {
        StopRoutines();
        TakePurchase()?.Fail(ErrorReason.Client_IAP_Canceled);
        (_connection, _expected) = (null, null);
        StopWaiting();
        IsStartupCompleted = false;
        _redeeming.Clear();
        _priceTable.Clear();
    }

    protected override void OnCreated()
    {
        var events = IAPStoreEvents.Instance;
        events.OnStoreInitialized += () => StartRoutine(StartupSequence());
        events.OnBillingSupported += () => IsBillingSupported = true;
        events.OnBillingNotSupported += OnBillingNotSupported;
        events.OnUnexpectedStoreError += OnUnexpectedStoreError;
        events.OnProductDetailsRefreshed += OnProductDetailsRefreshed;
        events.OnMarketItemsRefreshFailed += _ => _isRefreshing = false;
        events.OnProductPurchase += OnProductPurchase;
        events.OnProductPurchaseCancelled += id => EndAfterRestore(id, ErrorReason.Client_IAP_Canceled);
        events.OnProductPurchaseAlreadyOwned += id => EndAfterRestore(id, ErrorReason.Client_IAP_TryAgain);
        events.OnProductPurchaseServiceUnavailable += _ => FailWithMessage($"{IAP_TITLE}", $"{IAP_SERVICE_UNAVAILABLE_MESSAGE}");
        events.OnProductPurchaseServiceError += OnProductPurchaseServiceError;
        events.OnProductConsume += OnProductConsume;
        events.OnProductPendingExists += OnProductPendingExists;
        events.OnUnfinishedTransactionsFetched += OnUnfinishedTransactionsFetched;
        events.OnUnfinishedTransactionsFetchFailed += OnUnfinishedTransactionsFetchFailed;
        ConfigManager.Instance.Changed += RefreshProductDetailsIfNeeded;
        PauseResumeManager.Instance.Returned += () => StartRoutine(RestoreSequence());
        Connect();
    }

    private IEnumerator StartupSequence()
    {
        yield return RefreshProductDetails();
        yield return ProcessUnfinishedTransactions();
        IsStartupCompleted = true;
    }

    private void OnBillingNotSupported()
    {
        IsBillingSupported = false;
        StopWaiting();
        FailWithMessage($"{SignInTitle}", $"{SignInBody}");
    }

    /// <summary>Stops waiting for the results of earlier calls, which may never come.</summary>
    private void StopWaiting()
    {
        IsProcessingUnfinished = false;
        _isFetching = false;
        _isRefreshing = false;
        _isConsuming = false;
    }

    private void OnUnexpectedStoreError(int code)
    {
        World.Log.Error($"the platform's store failed with error {code}");
        StopWaiting();
        TakePurchase()?.Fail(ErrorReason.Client_IAP_TryAgain);
    }

    /// <summary>Ends the purchase that is under way when the player has read the message. Does nothing without one.</summary>
    private void FailWithMessage(string title, string message)
    {
        if (TakePurchase() is { } purchase) StartRoutine(Steps());

        IEnumerator Steps()
        {
            // A restart stops this routine.
            try { yield return ErrorPopup.ShowAlertOne(title, message, $"{LocalizedButtonStrings.OK_UPPERCASE}"); }
            finally { purchase.Fail(ErrorReason.Client_IAP_TryAgain); }
        }
    }
}
