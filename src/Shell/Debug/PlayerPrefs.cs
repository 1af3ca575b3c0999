using System.Reflection;
using Vantorial.Engine;

namespace QV;

/// <summary>Finds the stored settings that are marked for developers.</summary>
public static class PlayerPrefs
{
    private const BindingFlags Constants = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Returns the names and default values of all settings that aren't hidden.</summary>
    public static SortedDictionary<string, object> FindAll(params ReadOnlySpan<Assembly> assemblies)
    {
        var found = new SortedDictionary<string, object>(StringComparer.Ordinal);
        foreach (var assembly in assemblies)
            foreach (var constant in assembly.GetTypes().SelectMany(static type => type.GetFields(Constants)))
                if (constant.GetCustomAttribute<PlayerPrefAttribute>() is { Hidden: false } mark)
                    found.Add((string)constant.GetRawConstantValue()!, mark.Default);
        return found;
    }

    /// <summary>Describes a setting with its type, its current value and its default.</summary>
    public static string Describe(string name, object otherwise)
    {
        var value = World.Current.Service<StoredSettings>().GetText(name, $"{otherwise}");
        return $"{name} ({(otherwise is int ? "number" : "text")}): \"{value}\", by default \"{otherwise}\"";
    }
}
