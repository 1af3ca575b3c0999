using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows one of several tabs, and remembers it with the screen. Its buttons and contents can be anywhere below it and
/// refer to their tab by a template symbol.
/// </summary>
public sealed class TabView : Component, ITemplateAssetElement
{
    private const string SelectedTabCookie = "selectedTabCookie";

    private Memory _memory = new();
    private Weak<AssetLoader> _sourceLoader;
    private Weak<ITemplateSource> _sourceTemplateSource;
    private Weak<Component> _sourceOwner;

    public Scene AnalyticsFromScene { get; set; }
    public string? AnalyticsFromInfo { get; set; }

    /// <summary>The symbol of the initial tab.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.String)] public required string InitialTab { get; set; }

    /// <summary>The label of the tab, not its symbol.</summary>
    public string SelectedTab { get => _memory.SelectedTab; private set => _memory.SelectedTab = value; }

    public void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        (_sourceLoader, _sourceTemplateSource, _sourceOwner) = (new(assetLoader), new(view), new(source));
        var elements = Object.GetAllBelow<TabElement>(inactiveToo: true);
        var initialTab = view.GetReplacement(InitialTab, isString: true);
        // Also restores the tab while the screen is open, since its view is set up again whenever the profile
        // changes. Several tab views on a screen are distinguished by their initial tabs.
        if (SceneManager.Instance.PeekScene() is { Model: var model })
            _memory = model.Remember<Memory>($"{model.Scene}_{SelectedTabCookie}_{initialTab}");
        // The stored tab may no longer exist.
        if (SelectedTab == "" || !elements.Exists(element => element.LabelIn(view) == SelectedTab))
            SelectedTab = initialTab;
        foreach (var element in elements) element.Setup(assetLoader, view, source, this, SelectedTab);
    }

    public void SelectTab(string newSelection)
    {
        if (newSelection == SelectedTab) return;
        SelectedTab = newSelection;
        if (_sourceTemplateSource.Target is not { } view || _sourceOwner.Target.Live() is not { } owner) return;
        foreach (var element in Object.GetAllBelow<TabElement>(inactiveToo: true)) element.Setup(_sourceLoader.Target, view, owner, this, newSelection);
    }

    private sealed class Memory
    {
        public string SelectedTab { get; set; } = "";
    }
}
