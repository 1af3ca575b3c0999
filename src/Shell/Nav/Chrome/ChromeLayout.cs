namespace QV;

/// <summary>The parts of the chrome that a screen shows.</summary>
[Flags]
public enum ChromeLayout
{
    None = 0,
    GamerHudBar = 1,
    NavigationBar = 2,
    TabButtonsBar = 4,
    StatusBarHidden = 8,
    StatusBarBackgroundHidden = 16,
}
