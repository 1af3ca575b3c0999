using Vantorial.Engine;

namespace QV;

/// <summary>A check box. It is toggled by its own button or by its owner.</summary>
public sealed class ButtonCheckbox : Component
{
    private const float RollSeconds = 0.18f;

    [Set] public SceneObject? TickIcon { get; set; }

    /// <summary>Whether to set up the button on the same object.</summary>
    [Set] public bool ToggleOnPressed { get; set; }

    [Set] public bool IsChecked { get; set; }

    /// <summary>The images that show the state.</summary>
    [Set] public ToggleImage[] Faces { get; set; } = [];

    /// <summary>The knob of a switch, which moves between the ends.</summary>
    [Set] public LayoutRect? Knob { get; set; }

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

    public void OnButtonPressed(object? _)
    {
        Toggle();
        if (Knob.IsAlive()) Roll(Knob);
        OnToggled.Invoke(IsChecked);
    }

    public void RefreshCheckTick()
    {
        if (TickIcon.IsAlive()) TickIcon.Active = IsChecked;
        foreach (var face in Faces) face.Live()?.UpdateImage(IsChecked ? ToggleImage.State.On : ToggleImage.State.Off);
        if (!Knob.IsAlive()) return;
        Knob.CancelTweens();
        Knob.AnchoredPosition = Knob.AnchoredPosition with { X = KnobPlace(IsChecked) };
    }

    protected override void OnCreated() => RefreshCheckTick();

    protected override void OnFirstFrame()
    {
        if (ToggleOnPressed) Object.Need<DarkenButton>().Setup(OnButtonPressed);
    }

    private float KnobPlace(bool isChecked) => (isChecked ? 1 : -1) * (Rect.Width - Knob!.Width) / 2;

    private void Roll(LayoutRect knob)
    {
        var end = knob.AnchoredPosition;
        knob.AnchoredPosition = end with { X = KnobPlace(!IsChecked) };
        knob.MoveTo(end, RollSeconds, Ease.InOut);
    }
}
