using Vantorial.Engine;

namespace QV;

/// <summary>Sends events to the machine depending on whether the mouse points at an object. Modals and popups block them.</summary>
public sealed class QVMousePickEvent : MachineAction
{
    [Set] public Target Target { get; set; }

    /// <summary>The maximum distance from the main camera in units.</summary>
    [Set] public Value<float> RayDistance { get; set; } = 10_000;

    [Set] public string? MouseOver { get; set; }
    [Set] public string? MouseDown { get; set; }
    [Set] public string? MouseUp { get; set; }
    [Set] public string? MouseOff { get; set; }

    /// <summary>The layers whose objects can be picked. Empty for all.</summary>
    [Set] public int[] LayerMask { get; set; } = [];

    /// <summary>Whether to pick only objects on other layers.</summary>
    [Set] public bool InvertMask { get; set; }

    /// <summary>Whether to test in every frame, and not only when the state is entered.</summary>
    [Set] public bool EveryFrame { get; set; } = true;

    protected override bool Enter() => Update();

    protected override bool Update()
    {
        if (ModalManager.Instance.ModalController is null && PopupManager.Instance.PopupController is null && Target.IsThere(Machine)) Pick(Target.Of(Machine));
        return !EveryFrame;
    }

    protected override string? ErrorCheck() => RayDistance is { Variable: null, Fixed: <= 0 } ? "The ray distance must be greater than zero." : null;

    private void Pick(SceneObject target)
    {
        var pointer = Machine.World.Pointer;
        var isOnLayer = LayerMask.Length == 0 || LayerMask.Contains(target.Layer) != InvertMask;
        if (!isOnLayer || ObjectPick.Find(target, pointer.Position, RayDistance.Of(Machine)) is null)
        {
            Send(MouseOff);
            return;
        }
        if (Has(TouchPhase.Began)) Send(MouseDown);
        Send(MouseOver);
        if (Has(TouchPhase.Ended)) Send(MouseUp);

        bool Has(TouchPhase phase)
        {
            foreach (var touch in pointer.Touches)
                if (touch.Phase == phase) return true;
            return false;
        }
    }

    private void Send(string? name)
    {
        if (name is not null) Machine.Send(name);
    }
}
