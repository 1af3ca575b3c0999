using System.Collections;
using System.Globalization;
using Vantorial.Engine;

namespace QV;

/// <summary>Selects the simulated time on a developer's server.</summary>
public sealed class DebugTimeTravelController : SceneController<DebugTimeTravelModel>
{
    [Set] public required Label DateTimeDisplay { get; init; }
    [Set] public required ButtonCheckbox EnableToggle { get; init; }

    private static DebugTimeTravelManager Manager => DebugTimeTravelManager.Instance;

    public override IEnumerator SetupLayout()
    {
        SetupNavigationBar();
        EnableToggle.Setup(Manager.IsEnabled);
        EnableToggle.OnToggled.Add(OnEnableToggleValueChanged);
        RefreshDateTimeDisplay();
        yield break;
    }

    public void MoveTime(float hours)
    {
        Manager.MoveTimeTravelHours(hours);
        SyncAndRefreshDisplay();
    }

    private void OnEnableToggleValueChanged(bool isOn)
    {
        if (isOn) Manager.StartTimeTravelUtc(Manager.GetTargetNowUTC());
        else Manager.StopTimeTravel();
        SyncAndRefreshDisplay();
    }

    private void SyncAndRefreshDisplay()
    {
        RefreshDateTimeDisplay();
        if (Model is { SafeMode: false }) StartRoutine(SyncAndRefreshDisplayCR());
    }

    private IEnumerator SyncAndRefreshDisplayCR()
    {
        yield return Manager.SyncWithServer();
        RefreshDateTimeDisplay();
    }

    private void RefreshDateTimeDisplay()
    {
        DateTimeDisplay.Text = $"{Manager.GetTargetNowUTC().ToString("f", CultureInfo.CurrentCulture)} UTC";
        DateTimeDisplay.Color = DateTimeDisplay.Color.WithAlpha(Manager.IsEnabled ? 1 : 0.4f);
    }
}
