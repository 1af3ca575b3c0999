namespace QV;

/// <summary>Which tab a screen belongs to.</summary>
public sealed partial class ChromeManager
{
    public void UpdateTabBarButtons(List<SceneRecord> stack) { }
}
