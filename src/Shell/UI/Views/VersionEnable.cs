using System.Globalization;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its children only in some versions of the game.</summary>
public sealed class VersionEnable : Component
{
    private const int Parts = 3;

    public enum VersionOperation { None, GreaterThan, GreaterThanEqual, Equal, LessThanEqual, LessThan }

    /// <summary>A version such as "1.2.3". Missing parts are 0; without any, the children keep their state.</summary>
    [Set] public string Version { get; set; } = "";

    /// <summary>How the game's version has to compare to it.</summary>
    [Set] public VersionOperation Operation { get; set; }

    protected override void OnCreated()
    {
        if (Version == "") return;
        var isShown = Holds(AppInfo.Version, Version, Operation);
        foreach (var child in Object.Children.ToArray()) child.Active = isShown;
    }

    internal static bool Holds(string version, string other, VersionOperation operation) => (Read(version).CompareTo(Read(other)), operation) switch
    {
        ( > 0, VersionOperation.GreaterThan or VersionOperation.GreaterThanEqual) => true,
        (0, VersionOperation.GreaterThanEqual or VersionOperation.Equal or VersionOperation.LessThanEqual) => true,
        ( < 0, VersionOperation.LessThanEqual or VersionOperation.LessThan) => true,
        _ => false,
    };

    private static (int Major, int Minor, int Build) Read(string version)
    {
        var numbers = new int[Parts];
        foreach (var (index, part) in version.Split('.').Take(Parts).Index())
            numbers[index] = int.TryParse(part, CultureInfo.InvariantCulture, out var number) ? number : 0;
        return (numbers[0], numbers[1], numbers[2]);
    }
}
