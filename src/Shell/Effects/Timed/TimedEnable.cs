using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows or hides an object some seconds after this one was enabled.</summary>
public sealed class TimedEnable : Component
{
    [Set(Name = "object")] public required SceneObject Target { get; set; }
    [Set] public float Seconds { get; set; }

    /// <summary>Whether the object is visible first and then hidden, instead of the other way round.</summary>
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
