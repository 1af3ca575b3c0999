using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Fog that drifts over a background from left to right and re-enters at another speed.</summary>
public sealed class BackgroundMist : Component, IUpdate
{
    private bool _isSetup;

    [Set] public required SceneObject CloudLeftLocator { get; init; }
    [Set] public required SceneObject CloudRightLocator { get; init; }
    [Set] public required List<FogBucket> FogBuckets { get; init; }

    public bool IsAnimating { get; private set; }

    /// <summary>A group of clouds with similar speeds.</summary>
    [Owned]
    public sealed class FogBucket
    {
        /// <summary>Units per second.</summary>
        [Set] public float MinSpeed { get; set; }

        [Set] public float MaxSpeed { get; set; }

        /// <summary>The parent of the cloud drawables.</summary>
        [Set] public SceneObject? FogRoot { get; set; }

        internal List<Fog> Fogs { get; } = [];

        internal float RandomSpeed(Random random) => MinSpeed + (MaxSpeed - MinSpeed) * random.NextSingle();
    }

    internal sealed class Fog(Transform place, Vector3 start)
    {
        public Transform Place => place;
        public Vector3 Start => start;
        public float Speed { get; set; }
    }

    public void Setup()
    {
        if (_isSetup) return;
        _isSetup = true;
        var left = CloudLeftLocator.Transform.LocalPosition.X;
        foreach (var bucket in FogBuckets)
            foreach (var cloud in bucket.FogRoot.Live()?.GetAllBelow<Drawable>() ?? [])
                bucket.Fogs.Add(new(cloud.Transform, cloud.Transform.LocalPosition with { X = left }) { Speed = bucket.RandomSpeed(World.Random) });
    }

    public void StartAnimating() => IsAnimating = true;

    public void StopAnimating() => IsAnimating = false;

    public void Update()
    {
        if (!IsAnimating) return;
        var (left, right) = (CloudLeftLocator.Transform.LocalPosition, CloudRightLocator.Transform.LocalPosition);
        var step = Vector3.Normalize(right - left) * World.Clock.Delta;
        foreach (var bucket in FogBuckets)
            foreach (var fog in bucket.Fogs)
            {
                fog.Place.LocalPosition += Vector3.Transform(step * fog.Speed, fog.Place.LocalRotation);
                if (fog.Place.LocalPosition.X <= right.X) continue;
                fog.Place.LocalPosition = fog.Start;
                fog.Speed = bucket.RandomSpeed(World.Random);
            }
    }
}
