namespace QV;

internal static class HashFactor
{
    /// <summary>An odd factor keeps different hashes different.</summary>
    public static readonly uint Value = (uint)Random.Shared.Next() << 1 | 1;
}
