namespace QV;

internal static class HashFactor
{
    /// <summary>Odd, so that no two hashes become equal.</summary>
    public static readonly uint Value = (uint)Random.Shared.Next() << 1 | 1;
}
