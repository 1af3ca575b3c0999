using System.Collections;
using System.Text.RegularExpressions;
using Quorvik.Ostrim;
using Vantorial.Engine;
using LogLevel = Quorvik.Ostrim.LogLevel;

namespace QV;

/// <summary>Calls each operation of the maker's SDK, and shows its state and its log. The page /events/ of the server shows what arrives.</summary>
public sealed class OstrimController : SceneController<OstrimModel>
{
    private const int Lines = 8, LongestLine = 110;

    /// <summary>Seconds between updates. Each reads the whole log.</summary>
    private const float Interval = 0.5f;

    [Set] public required Label Status { get; init; }
    [Set] public required Label Log { get; init; }

    private static IOstrimSdk Sdk => OstrimSDK.Instance;

    public void StartSending() => Sdk.Start();

    public void StopSending() => Sdk.Stop();

    public void SetUser() => Sdk.SetUserId(ProfileManager.Player.BasicInfo!.GamerId);

    public void Record()
    {
        var sample = new CustomEvent("Gallery", "Sample");
        sample.SetDimension("frame", World.Clock.Frame);
        Sdk.RecordCustomEvent(sample);
    }

    public void Buy() => Sdk.RecordPurchase(PurchaseDetailsFactory.ForAndroidPurchase("gallery-sample", $"{Guid.NewGuid()}", "receipt", "signature"));

    public void RequestVideo() => Sdk.RequestIncentivizedAd(AdPartner.HouseAdverts);

    public void BeginVideo() => Sdk.BeginIncentivizedAd(AdPartner.HouseAdverts);

    public void FinishVideo() => Sdk.FinishIncentivizedAd(AdPartner.HouseAdverts);

    public void Clear() => Sdk.ClearDataFiles();

    /// <summary>Pretends that the game continues in the background, where it may be ended without a crash.</summary>
    public void Pause() => Sdk.SetPaused(true);

    public void Resume() => Sdk.SetPaused(false);

    public void Copy() => World.Service<Clipboard>().Text = string.Join('\n', Sdk.ExportLogs());

    public override IEnumerator SetupLayout()
    {
        GalleryMenu.Close(World);
        OstrimAnalytics.Configure(LogLevel.Debug);
        StartRoutine(KeepUpdated());
        yield break;
    }

    private IEnumerator KeepUpdated()
    {
        while (true)
        {
            if (OstrimSDK.IsConfigured) ShowState();
            yield return Wait.Seconds(Interval);
        }
    }

    private void ShowState()
    {
        var status = Sdk.GetStatus();
        Status.Text = $"{(status.IsSendingEvents ? "Started" : "Stopped")}, {(status.IsConnected ? "connected" : "not connected")}\n"
            + $"{status.CustomEventsInBuffer} events wait, {status.DroppedCustomEvents} were lost\n"
            + $"The last run {(status.LastRunCrashed ? "has crashed" : "has ended in order")}";
        Log.Text = string.Join('\n', Sdk.ExportLogs().TakeLast(Lines).Select(Shorten));
    }

    /// <summary>Cuts the time and the thread, and the end of long lines.</summary>
    private static string Shorten(string line)
    {
        var text = Regex.Replace(line, @"^\[.*?\] \[\d+\] ", "").ReplaceLineEndings(" ");
        return text.Length > LongestLine ? $"{text[..LongestLine]}…" : text;
    }
}
