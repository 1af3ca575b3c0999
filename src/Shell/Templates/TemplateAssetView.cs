using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A configured view: templates define its symbols, and the elements below it show them. Elements that fail are
/// logged; the others continue.
/// </summary>
public class TemplateAssetView : PoolableObject, ITemplateSource, IProfileView
{
    /// <summary>
    /// The maximum time between two checks, in seconds, since the clock may have been changed or the machine suspended.
    /// </summary>
    private const double MaxRefreshDelay = 1;

    private List<ITemplateAssetElementRefresh> _refreshList = [];
    private TemplateSymbols _replacements = new();
    private Routine? _refreshing;
    private Component? _sourceOverride;
    private bool _isTopView;

    /// <summary>Whether to set it up again after each response that changed the profile.</summary>
    [Set] public bool RefreshOnProfileUpdate { get; set; }

    /// <summary>The subject of the view, for the history of presses.</summary>
    public string? AnalyticsInfo { get; set; }

    // The loader of the last set-up.
    protected AssetLoader? Loader { get; private set; }
    protected IReadOnlyList<string> Templates { get; private set; } = [];

    /// <param name="withTemplates">Symbols of later templates replace those of earlier ones.</param>
    /// <param name="sourceOverride">Runs the routines of the elements instead of this view.</param>
    /// <param name="isTopView">False for a view that is nested in another one, which refreshes it.</param>
    public void Setup(AssetLoader? loader, IReadOnlyList<string> withTemplates, Component? sourceOverride = null, bool isTopView = true)
    {
        Loader = loader;
        Templates = withTemplates;
        _sourceOverride = sourceOverride;
        _isTopView = isTopView;
        foreach (var recycler in Object.GetAllBelow<ITemplateAssetElementRecycler>(inactiveToo: true)) recycler.Recycle();
        InitReplacements();
        SetupElements(sourceOverride ?? this);

        _refreshing?.Stop();
        // Creates a new list, since the old one may be in use.
        _refreshList = isTopView ? Object.GetAllBelow<ITemplateAssetElementRefresh>(inactiveToo: true) : [];
        StartRefreshing();
        if (RefreshOnProfileUpdate) SceneManager.Instance.SceneController?.AddProfileRefreshView(this);
    }

    public virtual string GetReplacement(string symbol, bool isString)
    {
        if (!TemplateUtilities.AttributeIsSymbol(symbol)) return symbol;
        var name = symbol[1..^1];
        if (_replacements.Read(name, isString) is { } text) return text;
        World.Log.Info(string.Join('\n', _replacements.Names));
        World.Log.Error($"Could not find replacement for {name} with view: {this}");
        return $"TEMPLATE_ERROR:{name}";
    }

    /// <summary>
    /// Declares the symbols that <see cref="DeliverImplicits"/> adds, for the validation of templates.
    /// </summary>
    public virtual void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) { }

    /// <summary>Adds the symbols that describe the view's model.</summary>
    public virtual void DeliverImplicits(TemplateSymbols replacements) { }

    public override void ResetForPool()
    {
        foreach (var hero in Object.GetAllBelow<TemplateAssetHeroView>(inactiveToo: true)) hero.ResetForPool();
        base.ResetForPool();
    }

    public virtual void OnProfileRefresh() => Setup(Loader, Templates, _sourceOverride, _isTopView);

    /// <summary>Returns the object and its templates, for the log.</summary>
    public override string ToString() => $"{Object.Path} ({GetType().Name}{(Templates.Count == 0 ? "" : $", {string.Join(", ", Templates)}")})";

    protected override void OnEnabled() => StartRefreshing();
    protected override void OnDisabled() => _refreshing?.Stop();

    private void InitReplacements()
    {
        _replacements = new();
        foreach (var id in Templates)
        {
            if (!ConfigManager.Data.Templates.TryGetValue(id, out var template)) World.Log.Warning($"Template did not exist:{id}");
            else foreach (var replacement in template) _replacements.Define(id, replacement, ConfigManager.Data);
        }
        try { DeliverImplicits(_replacements); }
        catch (Exception error) { TemplateUtilities.Complain(this, this, error); }
        foreach (var component in Object.Components)
        {
            if (component is not ITemplateExtension extension || !component.IsAlive()) continue;
            try { extension.DeliverImplicits(_replacements); }
            catch (Exception error) { TemplateUtilities.Complain(this, extension, error); }
        }
    }

    private void SetupElements(Component source)
    {
        // Elements that are created meanwhile are set up by their creators.
        var loaded = Object.GetAllBelow<AssetLoadedElement>(inactiveToo: true);
        var elements = Object.GetAllBelow<ITemplateAssetElement>(inactiveToo: true);
        var scene = ModalManager.Instance.ModalController?.SceneModel?.Scene ?? SceneManager.Instance.CurrentScene;
        foreach (var element in loaded)
        {
            try { element.Setup(source); }
            catch (Exception error) { TemplateUtilities.Complain(this, element, error); }
        }
        foreach (var element in elements) (element.AnalyticsFromScene, element.AnalyticsFromInfo) = (scene, AnalyticsInfo);
        elements.SetupAll(Loader, this, source);
    }

    private void StartRefreshing()
    {
        if (IsRunning && _refreshList.Count > 0) _refreshing = StartRoutineFast(RefreshInTime());
    }

    private IEnumerator RefreshInTime()
    {
        while (true)
        {
            var now = ServerTimeManager.Instance.GetUTC();
            var next = _refreshList.RefreshAll(now, this);
            if (next == DateTime.MaxValue) yield break;
            yield return Wait.Seconds(Math.Min((next - now).TotalSeconds, MaxRefreshDelay));
        }
    }
}

/// <summary>A view of one type of record, which provides symbols that describe it.</summary>
public abstract class TemplateAssetView<T> : TemplateAssetView where T : class
{
    /// <summary>The current record, or null.</summary>
    protected T? Model { get; private set; }

    public virtual void Setup(T? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        Model = model;
        Setup(loader, withTemplates);
        foreach (var element in Object.GetAllBelow<TemplateAssetElement<T>>(inactiveToo: true))
        {
            try
            {
                (element.AnalyticsFromScene, element.AnalyticsFromInfo) = (SceneManager.Instance.CurrentScene, AnalyticsInfo);
                element.Setup(model, loader, this);
            }
            catch (Exception error) { TemplateUtilities.Complain(this, element, error); }
        }
    }

    public override void OnProfileRefresh() => Setup(Model, Loader, Templates);
}
