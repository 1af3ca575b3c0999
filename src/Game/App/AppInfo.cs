namespace QV;

/// <summary>What the program says about itself.</summary>
public static class AppInfo
{
    private static readonly Version Numbers = typeof(AppInfo).Assembly.GetName().Version ?? new(1, 0);

    public static string Version { get; } = Numbers.ToString(2);
    public static string BuildNumber { get; } = Numbers.Build.ToString(System.Globalization.CultureInfo.InvariantCulture);
}
