using Vantorial.Engine;

namespace QV;

/// <summary>
/// The five tabs at the bottom of the screen, each with its own history. Returning to a tab restores its screens.
/// </summary>
public sealed class TabBar : Component, IUpdate
{
    private const float PopSeconds = 0.2f, PopScale = 0.82f;

    private readonly Dictionary<TabBarButton, BarTab> _tabs = [];
    private readonly Dictionary<TabBarButton, List<SceneRecord>> _savedNavigationStacks = [];
    private readonly List<SceneObject> _cleanUpOnSceneTransition = [];
    private TemplateAssetView? _mainMenuTabView;

    public enum TabBarButton { None, Home, Team, Play, Guild, Inbox }

    /// <summary>Highlights the tab that a tutorial leads to.</summary>
    [Set] public required string TutorialHighlightTemplate { get; init; }

    public IReadOnlyDictionary<TabBarButton, BarTab> Tabs => _tabs;
    public TabBarButton SelectedButton { get; private set; }

    /// <summary>The tab that each tutorial state leads to.</summary>
    private static readonly (string State, TabBarButton Tab)[] TutorialTabs =
    [
        ("gacha_1_open", TabBarButton.Home),
        ("gacha_2_leader", TabBarButton.Team),
        ("fusion_1_upgrade", TabBarButton.Team),
        ("main_2_battle2", TabBarButton.Play),
        ("guild_2_highlight", TabBarButton.Guild),
        ("herodetails_2_highlight", TabBarButton.Team),
    ];

    /// <summary>Marks the highlight among the objects on a tab.</summary>
    public sealed class ButtonHighlight : Component;

    public void OnButtonPressed(object? param)
    {
        var (key, screens) = ((TabBarButton)param!, SceneManager.Instance);
        var outgoing = screens.NavigationStack;
        if (key == SelectedButton && outgoing.Count(record => record.Model.IsViewable()) == 1)
        {
            screens.ScrollToTop();
            return;
        }
        ChromeManager.Instance.RemoveNonTabBarScenes(outgoing);
        // The first screen of a tab can change, for example when the player has joined a guild.
        if (_savedNavigationStacks.TryGetValue(key, out var saved)) SceneManager.PruneNavigationStack(saved);
        var isSaved = saved is { Count: > 0 } && key != SelectedButton;
        if (key != SelectedButton) Analytics.Instance.NavigationButtonPress("TabBar", $"{SelectedButton}", "TabBar", $"{key}");
        screens.LoadSceneRecordStack(isSaved ? saved! : [new(SceneModelForButton(key))]);
        _savedNavigationStacks[SelectedButton] = outgoing;
        SetSelectedButton(key);
    }

    /// <summary>Returns the first screen of a tab.</summary>
    public SceneModel SceneModelForButton(TabBarButton button) => NavigationUtil.Need(_tabs[button].FirstScreen);

    /// <summary>Only changes the display; doesn't open a screen.</summary>
    public void SetSelectedButton(TabBarButton newSelectedButton)
    {
        // The open tab uses the current history.
        _savedNavigationStacks.Remove(newSelectedButton);
        if (newSelectedButton == SelectedButton) return;
        SelectedButton = newSelectedButton;
        ShowSelected();
        if (!_tabs.TryGetValue(newSelectedButton, out var tab)) return;
        var open = tab.PressedButton;
        open.Transform.LocalScale = new(1, PopScale, 1);
        open.Transform.ScaleTo(1, PopSeconds, Ease.BackOut, unscaled: true);
        open.BounceBadge();
    }

    /// <summary>Resets the guild tab after the player has joined or left a guild.</summary>
    public void GoToGuildRoot()
    {
        _savedNavigationStacks.Remove(TabBarButton.Guild);
        if (SelectedButton == TabBarButton.Guild) SelectedButton = TabBarButton.None;
        OnButtonPressed(TabBarButton.Guild);
    }

    public void ClearSavedNavigationStacks() => _savedNavigationStacks.Clear();

    /// <summary>Called by screens when they set up their own tutorials.</summary>
    /// <returns>Whether a tab is highlighted.</returns>
    public bool SetupTabTutorials()
    {
        var wanted = TutorialTabs.FirstOrDefault(lesson => TutorialManager.Instance.IsTutorialState(lesson.State)).Tab;
        if (wanted == TabBarButton.None || wanted == SelectedButton) return false;
        CreateHighlightForButton(_tabs[wanted].NormalButton);
        return true;
    }

    public void CreateHighlightForButton(DarkenButton button)
    {
        var tab = button.Object.Parent!;
        if (tab.GetBelow<ButtonHighlight>(inactiveToo: true) is not null) return;
        var highlight = tab.Make(TutorialHighlightTemplate);
        highlight.Add<ButtonHighlight>();
        CleanUpOnSceneTransition(highlight);
    }

    public void CleanUpOnSceneTransition(SceneObject target) => _cleanUpOnSceneTransition.Add(target);

    public void CleanUp()
    {
        foreach (var target in _cleanUpOnSceneTransition) target.Live()?.Destroy();
        _cleanUpOnSceneTransition.Clear();
    }

    /// <summary>Moves the view to the visible version of the home tab.</summary>
    public void ReparentMainMenuSubviewBadge(TemplateAssetView? view)
    {
        _mainMenuTabView = view;
        var home = _tabs[TabBarButton.Home];
        if (view.IsAlive()) view.Object.SetParent((SelectedButton == TabBarButton.Home ? home.PressedButton : home.NormalButton).Object);
    }

    public void Update()
    {
        if (ProfileManager.Player is not { } player) return;
        foreach (var (tab, badge) in World.Service<TabBadges>().All)
        {
            var (count, showsMark) = badge(player, tab == SelectedButton);
            _tabs[tab].Badge(count, showsMark);
        }
    }

    protected override void OnCreated()
    {
        foreach (var tab in Object.GetAllBelow<BarTab>(inactiveToo: true))
        {
            _tabs[tab.Button] = tab;
            foreach (var button in new[] { tab.NormalButton, tab.PressedButton }) button.Setup(OnButtonPressed, tab.Button, $"tab-{tab.Button}");
        }
        ShowSelected();
    }

    private void ShowSelected()
    {
        foreach (var tab in _tabs.Values)
            (tab.NormalButton.Object.Active, tab.PressedButton.Object.Active) = (tab.Button != SelectedButton, tab.Button == SelectedButton);
        ReparentMainMenuSubviewBadge(_mainMenuTabView);
    }
}
