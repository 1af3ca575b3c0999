using Vantorial.Engine;

namespace QV;

/// <summary>The two pages of a claimed gift: the gift itself, and what is still to come.</summary>
public sealed class InboxCampaignClaimView : Component
{
    public enum Segment { Main, Details }

    private readonly HashSet<Segment> _loadedSegments = [];
    private ITagDataSource? _rewardsDataSource;

    [Set] public required SceneObject MainView { get; init; }
    [Set] public SceneObject? DetailsView { get; init; }
    [Set] public DarkenButton? NextButton { get; init; }
    [Set] public DarkenButton? PreviousButton { get; init; }

    public Segment SelectedSegment { get; private set; }

    public void Setup(Segment initialSegment, ITagDataSource dataSource)
    {
        (SelectedSegment, _rewardsDataSource) = (initialSegment, dataSource);
        NextButton.Live()?.Setup(_ => SelectSegment(Segment.Details));
        PreviousButton.Live()?.Setup(_ => SelectSegment(Segment.Main));
        RefreshSelectedSegment();
    }

    public void SelectSegment(Segment segment)
    {
        if (segment == SelectedSegment || GetContentView(segment) is null) return;
        SelectedSegment = segment;
        RefreshSelectedSegment();
    }

    private SceneObject? GetContentView(Segment segment) => segment == Segment.Main ? MainView : DetailsView.Live();

    /// <summary>Fills the lists of a page when it is shown for the first time.</summary>
    private void RefreshSelectedSegment()
    {
        MainView.Active = SelectedSegment == Segment.Main;
        if (DetailsView.IsAlive()) DetailsView.Active = SelectedSegment == Segment.Details;
        if (!_loadedSegments.Add(SelectedSegment)) return;
        foreach (var list in GetContentView(SelectedSegment)!.GetAllBelow<HorizontalScrollContent>(inactiveToo: true))
        {
            list.DataSource = _rewardsDataSource;
            list.ReloadData();
        }
    }
}
