namespace Vantorial.Engine;

/// <summary>The JSON structure of figure.json.</summary>
internal sealed class FigureFile
{
    public required List<Bone> Bones { get; init; }
    public required List<Part> Parts { get; init; }
    public required Dictionary<string, Animation> Animations { get; init; }

    public sealed record Bone(string Name, float X, float Y, string? Parent = null);

    public sealed record Part(string Name, string Bone, bool Hidden = false);

    /// <param name="Events">Each entry is a time and a name.</param>
    public sealed record Animation(float Length, Dictionary<string, Tracks> Bones, bool Loop = false, List<MotionKey>? Events = null);

    /// <summary>Each key consists of a time, the values, and optionally the interpolation to the next key.</summary>
    public sealed record Tracks(List<MotionKey>? Turn = null, List<MotionKey>? Move = null, List<MotionKey>? Size = null);
}
