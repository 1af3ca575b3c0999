namespace Quorvik.Ostrim;

/// <summary>Does nothing.</summary>
internal sealed class UnconfiguredOstrimSdk : IOstrimSdk
{
    public void Start() { }
    public void Stop() { }
    public void RecordPurchase(PurchaseDetails details) { }
    public void RecordCustomEvent(CustomEvent customEvent) { }
    public void SetUserId(string? userId) { }
    public void ForgetUser() { }
    public void RequestIncentivizedAd(AdPartner partner) { }
    public void BeginIncentivizedAd(AdPartner partner) { }
    public void FinishIncentivizedAd(AdPartner partner) { }
    public OstrimSdkStatus GetStatus() => new();
    public string[] ExportLogs() => [];
    public void ClearDataFiles() { }
    public void SetPaused(bool isPaused) { }
}
