using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the progress of the downloads that somebody waits for. Hidden if there are none.</summary>
public sealed class DownloadBar : Component, IUpdate
{
    private static readonly LocalizedString DOWNLOAD_PROGRESS = LocalizedString.CreateString("Downloading: {0}%");

    private int _percent = -1;

    [Set] public required Group View { get; init; }
    [Set] public required HudBar Bar { get; init; }
    [Set] public required Label Caption { get; init; }

    public void Update()
    {
        var progress = BundleManager.Instance.DownloadProgress;
        if (View.Object.Active != progress.HasValue) View.Object.Active = progress.HasValue;
        if (progress is not { } part) return;
        Bar.SetProgress(part);
        var percent = (int)(part * 100);
        if (percent != _percent) Caption.Text = DOWNLOAD_PROGRESS.Format(percent);
        _percent = percent;
    }

    protected override void OnCreated() => View.Object.Active = false;
}
