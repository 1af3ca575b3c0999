using System.Collections;
using System.Globalization;
using Vantorial.Engine;

namespace QV;

/// <summary>Selects the simulated time on a developer's server. All times are UTC, like those of the events to which developers travel.</summary>
public sealed class DebugTimeTravelController : SceneController<DebugTimeTravelModel>
{
    private const string ManualInputFormat = "yyyy-MM-dd HH:mm";

    /// <summary>The weekday on which the developers' week begins.</summary>
    private const DayOfWeek FirstDay = DayOfWeek.Wednesday;

    /// <summary>Says what happens with a time that is selected before the start.</summary>
    [Set] public required Label Hint { get; init; }

    [Set] public required Label DateTimeDisplay { get; init; }
    [Set] public required ButtonCheckbox EnableToggle { get; init; }

    /// <summary>The days of the current week.</summary>
    [Set] public required DarkenButton[] DayButtons { get; init; }

    [Set] public required InputField ManualInputField { get; init; }

    /// <summary>What needs a session: the time of all players, and the developers' page.</summary>
    [Set] public required SceneObject SessionTools { get; init; }

    private static DebugTimeTravelManager Manager => DebugTimeTravelManager.Instance;

    public override IEnumerator SetupLayout()
    {
        SetupNavigationBar();
        EnableToggle.Setup(Manager.IsEnabled);
        EnableToggle.OnToggled.Add(OnEnableToggleValueChanged);
        Hint.Object.Active = Model.SafeMode;
        SessionTools.Active = !Model.SafeMode && DebugOptions.ShowDebugOptions;
        RefreshDateTimeDisplay();
        yield break;
    }

    public void MoveTime(float hours)
    {
        Manager.MoveTimeTravelHours(hours);
        SyncAndRefreshDisplay();
    }

    /// <summary>Travels to the time in the field. An unreadable one changes nothing.</summary>
    public void OnManualUpdatePressed()
    {
        if (DateTime.TryParseExact(ManualInputField.Text.Trim(), ManualInputFormat, CultureInfo.InvariantCulture,
                DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var time)) TravelTo(time);
        else World.Log.Warning($"\"{ManualInputField.Text}\" is not a time such as 2027-02-28 18:30");
    }

    public void TravelWithEverybody() => OnGlobalTimeTravel(Manager.GetTargetNowUTC().UnixMilliseconds);

    public void ReturnWithEverybody() => OnGlobalTimeTravel(0);

    public void OnDebugPressed() => ModalManager.Instance.PushModal(new DebugScreenModel());

    private void OnGlobalTimeTravel(long epochMilliseconds) => StartRoutine(Manager.SetGlobalTimeTravel(epochMilliseconds));

    private void OnEnableToggleValueChanged(bool isOn)
    {
        if (isOn) Manager.StartTimeTravelUtc(Manager.GetTargetNowUTC());
        else Manager.StopTimeTravel();
        SyncAndRefreshDisplay();
    }

    private void TravelTo(DateTime utc)
    {
        Manager.SetTimeTravelUtc(utc);
        SyncAndRefreshDisplay();
    }

    private void SyncAndRefreshDisplay()
    {
        RefreshDateTimeDisplay();
        if (!Model.SafeMode) StartRoutine(SyncAndRefreshDisplayCR());
    }

    private IEnumerator SyncAndRefreshDisplayCR()
    {
        yield return Manager.SyncWithServer();
        RefreshDateTimeDisplay();
    }

    private void RefreshDateTimeDisplay()
    {
        var time = Manager.GetTargetNowUTC();
        DateTimeDisplay.Text = $"{time.ToString("f", CultureInfo.CurrentCulture)} UTC";
        DateTimeDisplay.Color = DateTimeDisplay.Color.WithAlpha(Manager.IsEnabled ? 1 : 0.4f);
        ManualInputField.Text = time.ToString(ManualInputFormat, CultureInfo.InvariantCulture);
        var first = time.Date.AddDays(-((time.DayOfWeek - FirstDay + 7) % 7));
        foreach (var (index, button) in DayButtons.Index())
        {
            var day = first.AddDays(index);
            button.Object.NeedBelow<Label>(inactiveToo: true).Text = day.ToString("ddd d", CultureInfo.CurrentCulture);
            button.Setup(_ => TravelTo(day));
        }
    }
}
