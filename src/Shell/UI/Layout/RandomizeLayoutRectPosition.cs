/*
 * Picks a random point in a range of the parent's box and moves the rectangle there, on the first
 * frame if asked or whenever RandomizeLocation is called. An axis that is not randomized keeps its
 * coordinate.
 */
using Vantorial.Engine;

namespace QV;

/// <summary>Moves its rectangle to a random position within its parent. The anchors are not changed.</summary>
public sealed class RandomizeLayoutRectPosition : Component
{
    [Set] public bool RandomizeAxisX { get; set; }
    [Set] public bool RandomizeAxisY { get; set; }
    [Set] public bool RandomizeOnStart { get; set; }

    // The range of the pivot, as fractions of the parent.
    [Set] public float NormalizedAnchorMinX { get; set; }
    [Set] public float NormalizedAnchorMaxX { get; set; }
    [Set] public float NormalizedAnchorMinY { get; set; }
    [Set] public float NormalizedAnchorMaxY { get; set; }

    /// <summary>
    /// Counts the calls that found a parent rectangle, even if neither axis is randomized.
    /// </summary>
    public int RandomizeCount { get; private set; }

    public void RandomizeLocation()
    {
        if (Object.Parent?.Transform is not LayoutRect parent) return;
        RandomizeCount++;
        var place = Rect.LocalPosition;
        var corner = parent.Box.Min;
        // With a corner at -100, a width of 200 and a range of 0.25 to 0.75, X falls between -50
        // and 50.
        if (RandomizeAxisX) place.X = corner.X + parent.Width * Between(NormalizedAnchorMinX, NormalizedAnchorMaxX);
        if (RandomizeAxisY) place.Y = corner.Y + parent.Height * Between(NormalizedAnchorMinY, NormalizedAnchorMaxY);
        Rect.LocalPosition = place;
    }

    protected override void OnFirstFrame()
    {
        if (RandomizeOnStart) RandomizeLocation();
    }

    private float Between(float min, float max) => Util.Lerp(min, max, World.Random.NextSingle());
}
