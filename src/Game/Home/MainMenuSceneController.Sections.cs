using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The sections: which there are, in which order, and what becomes of them as events begin and end.</summary>
public sealed partial class MainMenuSceneController
{
    private const string PackHighlight = "highlight";

    private readonly List<MainMenuSection> _mainMenuSections = [];
    private readonly Dictionary<string, SectionView> _sectionViews = [];
    private EventEnabler? _eventEnabler;
    private Routine? _waitingForMore;
    private bool _showTutorialSection;
    private int[]? _randomIndices;

    /// <summary>Where the sections stand, below each other.</summary>
    [Set] public required SceneSectionAnchor SectionsStartAnchor { get; init; }

    [Set] public required string SectionHeaderTemplate { get; init; }

    /// <summary>Lies on what a lesson wants to be opened.</summary>
    [Set] public required string PackHighlightTemplate { get; init; }

    /// <param name="Asset">What the view was made of.</param>
    private sealed record SectionView(string Asset, TemplateAssetView View)
    {
        public TemplateAssetView? Title { get; set; }
    }

    /// <summary>Asks for what they need.</summary>
    private void ChooseSections()
    {
        var data = ConfigManager.Data;
        _showTutorialSection = TutorialManager.Instance.IsTutorialState(TutorialState) && data.MainMenuSections.ContainsKey(data.Settings.TutorialMainMenuSectionId);
        _mainMenuSections.Clear();
        if (_showTutorialSection) _mainMenuSections.Add(data.MainMenuSections[data.Settings.TutorialMainMenuSectionId]);
        else _mainMenuSections.AddRange(data.MainMenuSections.Values.Where(section => section.DisplayOrder >= 0 && Gate2Helpers.ShouldShow(section.Gate2)).OrderBy(section => section.DisplayOrder));
        foreach (var section in _mainMenuSections)
        {
            RefreshAssetLoader.AddSync<ObjectTemplate>(section.Asset);
            TemplateUtilities.PrefetchAssets(RefreshAssetLoader, section.TemplatePrefetch);
        }
    }

    /// <summary>Views that are there already stay, and show what is new.</summary>
    /// <param name="inSteps">A frame for each section, while nobody sees them yet: all at once would be a long one.</param>
    private IEnumerator SetupMainMenuSections(bool inSteps)
    {
        _eventEnabler = Object.GetOrAdd<EventEnabler>();
        foreach (var (id, gone) in _sectionViews.Where(entry => !_mainMenuSections.Exists(section => section.MainMenuSectionId == entry.Key && section.AssetId == entry.Value.Asset)).ToList())
        {
            gone.View.Live()?.Object.Destroy();
            gone.Title.Live()?.Object.Destroy();
            _sectionViews.Remove(id);
        }
        var place = 0;
        foreach (var section in _mainMenuSections)
        {
            if (!_sectionViews.TryGetValue(section.MainMenuSectionId, out var view))
            {
                view = _sectionViews[section.MainMenuSectionId] = Make(section);
                if (!inSteps) BringUp(view.View.Object);
            }
            SetupTitle(section, view);
            view.View.Setup(RefreshAssetLoader, section.TemplateIds);
            ShowWhileOpen(view.View, section.Gate2);
            if (view.Title.IsAlive()) view.Title.Object.SiblingIndex = ++place;
            view.View.Object.SiblingIndex = ++place;
            if (inSteps) yield return null;
        }
        _waitingForMore?.Stop();
        _waitingForMore = StartRoutineFast(RefreshWhenMoreBegins());
    }

    private SectionView Make(MainMenuSection section)
    {
        var view = RefreshAssetLoader.GetSync<ObjectTemplate>(section.Asset)!.Make(SectionsStartAnchor.Object).Need<TemplateAssetView>();
        view.Object.Name = $"MainMenuSectionView-{section.MainMenuSectionId}";
        return new(section.AssetId, view);
    }

    private void SetupTitle(MainMenuSection section, SectionView view)
    {
        var text = section.Display.ToString();
        if (string.IsNullOrWhiteSpace(text))
        {
            view.Title.Live()?.Object.Destroy();
            view.Title = null;
            return;
        }
        view.Title = view.Title.Live() ?? SectionsStartAnchor.Object.Make(SectionHeaderTemplate).GetOrAdd<TemplateAssetView>();
        foreach (var label in view.Title.Object.GetAllBelow<Label>(inactiveToo: true)) label.Text = text;
        view.Title.Setup(AssetLoader, []);
        ShowWhileOpen(view.Title, section.Gate2);
    }

    private void ShowWhileOpen(TemplateAssetView view, Gate2? gate)
    {
        if (gate is null) return;
        var switched = view.Object.GetOrAdd<EventEnabledObject>();
        switched.SetGates(gate, it =>
        {
            var isOpen = UnlockUtils.HandleGate(gate, forUnlock: true);
            if (isOpen && !it.Active) BringUp(it);
            it.Active = isOpen;
        });
        _eventEnabler!.RegisterEventEnabledObject(switched);
    }

    /// <summary>Sections whose event has yet to begin are not there: nothing else would bring them.</summary>
    private IEnumerator RefreshWhenMoreBegins()
    {
        var now = ServerTimeManager.Instance.GetUTC();
        var next = ConfigManager.Data.MainMenuSections.Values
            .Where(section => section is { DisplayOrder: >= 0, Gate2: not null } && !_mainMenuSections.Contains(section))
            .Select(section => UnlockUtils.FindForwardEvent(section.Gate2!, unionPhases: true))
            .Where(change => change > now && change < DateTime.MaxValue)
            .DefaultIfEmpty(DateTime.MaxValue).Min();
        if (next == DateTime.MaxValue) yield break;
        while (ServerTimeManager.Instance.GetUTC() <= next) yield return Wait.Seconds(0.5);
        OnRefresh(null);
    }

    /// <summary>Everything that can be opened in the first section glows, in an order that is another one for each player.</summary>
    private void HighlightPacks()
    {
        // The first battles are over.
        TutorialManager.Instance.KillTutorialStates("main_1_battle1", "main_2_battle2", "main_3_battle3");
        var section = _sectionViews.Values.First().View;
        var packs = section.Object.GetAllBelow<TemplateAssetView>().Where(view => view != section).Select(view => view.Object).ToList();
        foreach (var pack in packs)
            if (pack.Find(PackHighlight) is null) pack.Make(PackHighlightTemplate).Name = PackHighlight;
        _randomIndices ??= [.. Enumerable.Range(0, packs.Count).OrderBy(_ => World.Random.Next())];
        foreach (var index in _randomIndices)
            if (index < packs.Count) packs[index].SiblingIndex = packs[index].Parent!.Children.Count - 1;
        VerticalScrollRect.ScrollTarget = 1;
    }
}
