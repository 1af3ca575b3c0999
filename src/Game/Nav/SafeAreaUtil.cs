using Vantorial.Engine;

namespace QV;

/// <summary>How much of the screen's edges is rounded off or covered, in canvas units. A desktop window has none of that.</summary>
public sealed class SafeAreaUtil
{
    public Insets Insets { get; set; }

    public static Insets GetInsets() => World.Current.Service<SafeAreaUtil>().Insets;
}
