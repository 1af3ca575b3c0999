using Vantorial.Engine;

namespace QV;

/// <summary>Where the player went and what was pressed. The analytics front puts its own in place with <c>World.Provide</c>.</summary>
public class NavigationHistory
{
    public static NavigationHistory Current => World.Current.Service<NavigationHistory>();

    public static string SerializedScreenDetails(string sceneName, string analyticsDetails) => $"{sceneName}|{analyticsDetails}";

    public virtual void AddButtonPress(string? details, bool longPress) { }

    /// <summary>A press that leads from one place to another.</summary>
    public virtual void NavigationButtonPress(string fromScreen, string fromInfo, string toScreen, string toInfo = "", string fromTuid = "", string toTuid = "") { }

    /// <param name="navigates">False for coming back to a screen from what lay above it.</param>
    public virtual void AddScene(string name, string details, bool navigates) { }

    public virtual void ScreenView(string name, string details, string tuid) { }
}
