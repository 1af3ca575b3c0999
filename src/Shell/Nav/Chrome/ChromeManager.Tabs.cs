namespace QV;

/// <summary>Which tab is selected.</summary>
public sealed partial class ChromeManager
{
    /// <summary>Removes the screens that a tab doesn't keep when the player switches tabs.</summary>
    public void RemoveNonTabBarScenes(List<SceneRecord> stack) => stack.RemoveAll(record => !record.Model.IsKeptByTab);

    /// <summary>
    /// Runs with every screen: selects the tab of the topmost screen that has one, and updates the views on the tabs.
    /// </summary>
    public void UpdateTabBarButtons(List<SceneRecord> stack)
    {
        if (stack.FindLast(record => record.Model.Tab != TabBar.TabBarButton.None) is { } top) Chrome.TabBar.SetSelectedButton(top.Model.Tab);
        Chrome.StartRoutine(Chrome.LoadAndSetupMainMenuTab());
    }
}
