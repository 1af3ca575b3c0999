using Vantorial.Engine;

namespace QV;

/// <summary>A box with a tick. Its own button toggles it, or whoever it belongs to does.</summary>
public sealed class ButtonCheckbox : Component
{
    [Set] public SceneObject? TickIcon { get; set; }

    /// <summary>Sets up the button on the same object.</summary>
    [Set] public bool ToggleOnPressed { get; set; }

    [Set] public bool IsChecked { get; set; }

    /// <summary>Shown while there is no tick.</summary>
    [Set] public SceneObject? OffIcon { get; set; }

    [Set] public EventList<bool> OnToggled { get; set; } = new();

    public void Setup(bool boxIsChecked) => SetCheckbox(boxIsChecked);

    public void SetCheckbox(bool enableTick)
    {
        IsChecked = enableTick;
        RefreshCheckTick();
    }

    public bool Toggle()
    {
        SetCheckbox(!IsChecked);
        return IsChecked;
    }

    public void OnButtonPressed(object? _) => OnToggled.Invoke(Toggle());

    public void RefreshCheckTick()
    {
        if (TickIcon.IsAlive()) TickIcon.Active = IsChecked;
        if (OffIcon.IsAlive()) OffIcon.Active = !IsChecked;
    }

    protected override void OnCreated() => RefreshCheckTick();

    protected override void OnFirstFrame()
    {
        if (ToggleOnPressed) Object.Need<DarkenButton>().Setup(OnButtonPressed);
    }
}
