using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows something after a while, or for a while, each time it shows up itself.</summary>
public sealed class TimedEnable : Component
{
    [Set(Name = "object")] public required SceneObject Target { get; set; }
    [Set] public float Seconds { get; set; }

    /// <summary>On: it is there at first, and then hidden.</summary>
    [Set] public bool Invert { get; set; }

    protected override void OnEnabled()
    {
        Target.Active = Invert;
        StartRoutine(SwitchLater());
    }

    private IEnumerator SwitchLater()
    {
        yield return Wait.Seconds(Seconds);
        if (Target.IsAlive()) Target.Active = !Invert;
    }
}
