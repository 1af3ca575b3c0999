namespace QV;

/// <summary>From somewhere to somewhere: the fall of one gem.</summary>
public sealed record LineSegment<T>(T Begin, T End)
{
    public T Top => Begin;
    public T Bottom => End;

    public override string ToString() => $"[QKLineSegment] {Begin}--{End}";
}
