using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Moves an object by a distance whenever it is switched on.</summary>
public sealed class LerpObject : Component
{
    [Set] public required SceneObject Subject { get; set; }

    /// <summary>In the space of the object's parent.</summary>
    [Set] public Vector3 DeltaLocalPosition { get; set; }
    [Set] public float Seconds { get; set; }

    /// <summary>The object goes when it has arrived.</summary>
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
            // A long last frame leaves no time, but still the way.
            var left = Seconds - elapsed;
            place.LocalPosition = left > Clock.Delta ? Vector3.Lerp(place.LocalPosition, target, Clock.Delta / left) : target;
            yield return null;
        }
        if (DestroyAfter) Subject.Destroy();
    }
}
