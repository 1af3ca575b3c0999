using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Sends events to the machine for touches on an object, as long as its state is active. Modals block them.</summary>
public sealed class QVTouchObjectEvent : MachineAction
{
    private readonly Dictionary<int, Vector2> _places = [];

    [Set] public Target Target { get; set; }

    /// <summary>The maximum distance from the main camera in units.</summary>
    [Set] public Value<float> PickDistance { get; set; } = 10_000;

    /// <summary>The finger to watch; -1 for all.</summary>
    [Set] public Value<int> FingerId { get; set; } = -1;

    // The events.

    [Set] public string? TouchBegan { get; set; }
    [Set] public string? TouchMoved { get; set; }
    [Set] public string? TouchStationary { get; set; }
    [Set] public string? TouchEnded { get; set; }

    // The variables that take the data of the touch.

    [Set] public string? StoreFingerId { get; set; }
    [Set] public string? StoreHitPoint { get; set; }
    [Set] public string? StoreHitNormal { get; set; }

    protected override bool Enter()
    {
        _places.Clear();
        return Update();
    }

    protected override bool Update()
    {
        if (!ObjectPick.MainCamera.IsAlive())
        {
            Machine.World.Log.Error("No MainCamera defined!");
            return true;
        }
        if (ModalManager.Instance.ModalController is not null || !Target.IsThere(Machine)) return false;
        var finger = FingerId.Of(Machine);
        foreach (var touch in Machine.World.Pointer.Touches)
        {
            var rests = _places.TryGetValue(touch.FingerId, out var place) && place == touch.Position;
            if (touch.Phase == TouchPhase.Ended) _places.Remove(touch.FingerId);
            else _places[touch.FingerId] = touch.Position;
            if ((finger >= 0 && finger != touch.FingerId) || ObjectPick.Find(Target.Of(Machine), touch.Position, PickDistance.Of(Machine)) is not { } hit)
                continue;
            if (StoreFingerId is { } id) Machine.Set(id, touch.FingerId);
            if (StoreHitPoint is { } point) Machine.Set(point, hit.Point);
            if (StoreHitNormal is { } normal) Machine.Set(normal, hit.Normal);
            if (EventOf(touch.Phase, rests) is { } happened) Machine.Send(happened);
            break;
        }
        return false;
    }

    private string? EventOf(TouchPhase phase, bool rests) => phase switch
    {
        TouchPhase.Began when !rests => TouchBegan,
        TouchPhase.Ended => TouchEnded,
        _ => rests ? TouchStationary : TouchMoved,
    };
}
