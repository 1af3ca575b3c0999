namespace QV;

/// <summary>What surrounds a screen.</summary>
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
