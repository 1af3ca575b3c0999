using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The sections of the main menu: selection, order and updates when events start or end.</summary>
public sealed partial class MainMenuSceneController
{
    private const string PackHighlight = "highlight";

    private readonly List<MainMenuSection> _mainMenuSections = [];
    private readonly Dictionary<string, SectionView> _sectionViews = [];
    private EventEnabler? _eventEnabler;
    private Routine? _waitingForMore;
    private bool _showTutorialSection;
    private int[]? _randomIndices;

    /// <summary>The parent of the sections, which are stacked vertically.</summary>
    [Set] public required SceneSectionAnchor SectionsStartAnchor { get; init; }

    [Set] public required string SectionHeaderTemplate { get; init; }

    /// <summary>The highlight for elements that a tutorial wants the player to open.</summary>
    [Set] public required string PackHighlightTemplate { get; init; }

    /// <param name="Asset">The asset that the view was created from.</param>
    private sealed record SectionView(string Asset, TemplateAssetView View)
    {
        public TemplateAssetView? Title { get; set; }
    }

    /// <summary>Where a section is in the scroll view.</summary>
    private readonly record struct SectionPlace(SceneObject Section, float Y);

    /// <summary>Selects the sections and requests their assets.</summary>
    private void ChooseSections()
    {
        var data = ConfigManager.Data;
        _showTutorialSection = TutorialManager.Instance.IsTutorialState(TutorialState)
            && data.MainMenuSections.ContainsKey(data.Settings.TutorialMainMenuSectionId);
        _mainMenuSections.Clear();
        if (_showTutorialSection) _mainMenuSections.Add(data.MainMenuSections[data.Settings.TutorialMainMenuSectionId]);
        else
            _mainMenuSections.AddRange(data.MainMenuSections.Values.Where(section => section.DisplayOrder >= 0 && Gate2Helpers.ShouldShow(section.Gate2))
                .OrderBy(section => section.DisplayOrder));
        foreach (var section in _mainMenuSections)
        {
            RefreshAssetLoader.AddSync<ObjectTemplate>(section.Asset);
            TemplateUtilities.PrefetchAssets(RefreshAssetLoader, section.TemplatePrefetch);
        }
    }

    /// <summary>Existing views are kept and refreshed.</summary>
    /// <param name="inSteps">Whether to create one section per frame while they are hidden, which avoids a long
    /// frame.</param>
    private IEnumerator SetupMainMenuSections(bool inSteps)
    {
        _eventEnabler = Object.GetOrAdd<EventEnabler>();
        // The content of a newer release can name templates that this version of the game lacks.
        _mainMenuSections.RemoveAll(section => RefreshAssetLoader.GetSync<ObjectTemplate>(section.Asset) is null);
        _showTutorialSection &= _mainMenuSections.Count > 0;
        foreach (var (id, removed) in _sectionViews.Where(entry =>
            !_mainMenuSections.Exists(section => section.MainMenuSectionId == entry.Key && section.AssetId == entry.Value.Asset)).ToList())
        {
            removed.View.Live()?.Object.Destroy();
            removed.Title.Live()?.Object.Destroy();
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
        switched.SetGates(gate, section =>
        {
            var isOpen = UnlockUtils.HandleGate(gate, forUnlock: true);
            if (isOpen == section.Active) return;
            var place = FindPlace();
            if (isOpen) BringUp(section);
            section.Active = isOpen;
            Restore(place);
        });
        _eventEnabler!.RegisterEventEnabledObject(switched);
    }

    /// <summary>Returns the first section in view. Null if the list begins in view, so that a new first section is seen there.</summary>
    private SectionPlace? FindPlace()
    {
        var (list, top) = (SectionsStartAnchor.Rect, VerticalScrollRect.Rect.Box.Top);
        if (list.ToSpaceOf(VerticalScrollRect.Rect, new(0, list.Box.Top, 0)).Y <= top) return null;
        foreach (var section in SectionsStartAnchor.Object.Children)
            if (section.IsAlive() && section.Active && GetY(section) is var y && y <= top) return new(section, y);
        return null;
    }

    /// <summary>Scrolls so that a section stays in its place, after others have appeared or disappeared above it.</summary>
    private void Restore(SectionPlace? place)
    {
        if (place is not { Section: { Active: true } section, Y: var y } || !section.IsAlive()) return;
        World.Layout.Rebuild(VerticalScrollRect.Content);
        VerticalScrollRect.Content.AnchoredPosition += new Vector2(0, y - GetY(section));
    }

    private float GetY(SceneObject section) => section.Transform.ToSpaceOf(VerticalScrollRect.Rect, default).Y;

    /// <summary>Watches for sections whose event hasn't started, since they have no view that would do so.</summary>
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

    /// <summary>Highlights everything that can be opened in the first section, in a random order.</summary>
    private void HighlightPacks()
    {
        // The tutorial battles are over.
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
