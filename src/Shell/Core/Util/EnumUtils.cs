namespace QV;

public static class EnumUtils
{
    /// <summary>By name, whatever the case; an unknown one is an argument error.</summary>
    public static T Parse<T>(string text) where T : struct, Enum => Enum.Parse<T>(text, ignoreCase: true);

    public static T[] GetValues<T>() where T : struct, Enum => Enum.GetValues<T>();
}
