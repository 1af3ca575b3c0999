namespace QV;

public static class EnumUtils
{
    /// <summary>Parses a name, ignoring case. Throws an ArgumentException for unknown names.</summary>
    public static T Parse<T>(string text) where T : struct, Enum => Enum.Parse<T>(text, ignoreCase: true);

    public static T[] GetValues<T>() where T : struct, Enum => Enum.GetValues<T>();
}
