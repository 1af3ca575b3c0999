namespace QV;

/// <summary>A segment between two points, such as the fall of a gem.</summary>
public sealed record LineSegment<T>(T Begin, T End)
{
    public T Top => Begin;
    public T Bottom => End;

    public override string ToString() => $"[QKLineSegment] {Begin}--{End}";
}
