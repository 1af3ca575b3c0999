namespace Quorvik.Ostrim;

/// <summary>The operations of the SDK. All return at once: a thread of the SDK does the work.</summary>
public interface IOstrimSdk
{
    /// <summary>Starts sending. Before, events and purchases are only collected.</summary>
    void Start();

    void Stop();

    /// <summary>Reports a purchase with money. It is stored until the service has accepted or refused it.</summary>
    void RecordPurchase(PurchaseDetails details);

    void RecordCustomEvent(CustomEvent customEvent);

    /// <summary>Events are only sent once there is a user.</summary>
    void SetUserId(string? userId);

    /// <summary>Call it when another player may follow, after <see cref="Stop"/>: what is recorded from now on belongs to the next user.</summary>
    void ForgetUser();

    void RequestIncentivizedAd(AdPartner partner);

    void BeginIncentivizedAd(AdPartner partner);

    void FinishIncentivizedAd(AdPartner partner);

    OstrimSdkStatus GetStatus();

    /// <summary>Returns the buffered lines of the log, oldest first, and then those of the game's own <see cref="IOstrimLogExporter"/>.</summary>
    string[] ExportLogs();

    /// <summary>Deletes all events and purchases that wait.</summary>
    void ClearDataFiles();

    /// <summary>
    /// Tells that the program ends in order or pauses, or that it runs again. If it ends without, the next start reports a crash.
    /// </summary>
    void SetPaused(bool isPaused);
}
