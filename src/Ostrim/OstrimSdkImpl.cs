namespace Quorvik.Ostrim;

/// <summary>Turns each operation into an action for the core.</summary>
internal sealed class OstrimSdkImpl(Configuration configuration) : IOstrimSdk, IDisposable
{
    private readonly Core _core = new(configuration);

    public void Start() => _core.Dispatch(new StartAction());

    public void Stop() => _core.Dispatch(new StopAction());

    public void RecordPurchase(PurchaseDetails details) => _core.Dispatch(new PurchaseAction(details));

    public void RecordCustomEvent(CustomEvent customEvent) => _core.Dispatch(new SubmitCustomEventAction(customEvent));

    public void SetUserId(string? userId)
    {
        if (string.IsNullOrWhiteSpace(userId)) _core.Log.Error($"UserId should not be null, empty or whitespaces, given: {userId}");
        else _core.Dispatch(new SetUserIdAction(userId));
    }

    public void ForgetUser() => _core.Dispatch(new ForgetUserAction());

    public void RequestIncentivizedAd(AdPartner partner) => RecordCustomEvent(new AdVideoRequest(partner));

    public void BeginIncentivizedAd(AdPartner partner) => RecordCustomEvent(new AdVideoPlay(partner));

    public void FinishIncentivizedAd(AdPartner partner) => RecordCustomEvent(new AdVideoFinished(partner));

    public OstrimSdkStatus GetStatus() => _core.GetStatus();

    public string[] ExportLogs() => _core.Log.ExportLogs();

    public void ClearDataFiles() => _core.Dispatch(new ClearDataFileAction());

    public void SetPaused(bool isPaused) => _core.Dispatch(new AppPausedAction(isPaused));

    public void Dispose() => _core.Dispose();
}
