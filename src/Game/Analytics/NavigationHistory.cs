using Vantorial.Engine;

namespace QV;

/// <summary>Where the player went and what was pressed. The analytics front puts its own in place with <c>World.Provide</c>.</summary>
public class NavigationHistory
{
    public static NavigationHistory Current => World.Current.Service<NavigationHistory>();

    public virtual void AddButtonPress(string? details, bool longPress) { }
}
