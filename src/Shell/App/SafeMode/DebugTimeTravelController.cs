using System.Collections;
using System.Globalization;
using Vantorial.Engine;

namespace QV;

public sealed class DebugTimeTravelModel : SceneModel
{
    public override Scene Scene => Scene.DebugTimeTravel;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleOnly;
    public override string NavigationBarContext => "DEBUG_TIME_TRAVEL";
    public override string Title => "DEBUG TIME TRAVEL";
}

/// <summary>Chooses the time at which the next run plays.</summary>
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
        RefreshDateTimeDisplay();
    }

    private void OnEnableToggleValueChanged(bool isOn)
    {
        if (isOn) Manager.StartTimeTravelUtc(Manager.GetTargetNowUTC());
        else Manager.StopTimeTravel();
        RefreshDateTimeDisplay();
    }

    private void RefreshDateTimeDisplay()
    {
        DateTimeDisplay.Text = $"{Manager.GetTargetNowUTC().ToString("f", CultureInfo.CurrentCulture)} UTC";
        DateTimeDisplay.Color = DateTimeDisplay.Color.WithAlpha(Manager.IsEnabled ? 1 : 0.4f);
    }
}
