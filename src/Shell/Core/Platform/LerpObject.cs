using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Moves an object by a distance whenever it is enabled.</summary>
public sealed class LerpObject : Component
{
    [Set] public required SceneObject Subject { get; set; }

    /// <summary>In the parent's coordinates.</summary>
    [Set] public Vector3 DeltaLocalPosition { get; set; }
    [Set] public float Seconds { get; set; }

    /// <summary>Whether the object is destroyed on arrival.</summary>
    [Set] public bool DestroyAfter { get; set; }

    protected override void OnEnabled()
    {
        StopRoutines();
        StartRoutine(Move());
    }

    private IEnumerator Move()
    {
        var (place, target) = (Subject.Transform, Subject.Transform.LocalPosition + DeltaLocalPosition);
        for (var elapsed = 0f; elapsed < Seconds;)
        {
            elapsed += Clock.Delta;
            // After a long last frame the time is over, but the object still has to reach its target.
            var left = Seconds - elapsed;
            place.LocalPosition = left > Clock.Delta ? Vector3.Lerp(place.LocalPosition, target, Clock.Delta / left) : target;
            yield return null;
        }
        if (DestroyAfter) Subject.Destroy();
    }
}
