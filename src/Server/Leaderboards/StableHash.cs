namespace QV.Server;

/// <summary>Random numbers that are the same on every machine and in every release.</summary>
internal static class StableHash
{
    private const ulong Offset = 14695981039346656037, Prime = 1099511628211;

    /// <summary>Returns a number from 0 to below 1.</summary>
    public static double Fraction(string text, long number = 0)
    {
        var hash = Offset;
        foreach (var letter in text) hash = (hash ^ letter) * Prime;
        hash ^= (ulong)number * 0x9E3779B97F4A7C15;
        // Spreads the difference of similar texts over all bits.
        hash = (hash ^ hash >> 30) * 0xBF58476D1CE4E5B9;
        hash = (hash ^ hash >> 27) * 0x94D049BB133111EB;
        return ((hash ^ hash >> 31) >> 11) * (1.0 / (1UL << 53));
    }
}
