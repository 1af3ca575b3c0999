using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A pager for the scroll view beside it, whose content is a row of pages of equal size. It always stops at a page, and
/// a swipe turns one page at most.
/// </summary>
/// <param name="axis">The direction in which the pages follow each other: to the right, or downwards.</param>
public abstract class PaginatedScrollRect(Axis axis) : Component, IUpdate, ILateUpdate, IBeginDrag, IDrag, IEndDrag, IScroll
{
    /// <summary>The fraction of the remaining distance that is left after one second.</summary>
    private const float GlideRemainder = 1e-6f;

    private const float Close = 0.05f;

    /// <summary>
    /// The distance from a page, as a fraction of it, at which the wheel can turn the next one. The rest of the way takes long, but can't be seen.
    /// </summary>
    private const float Reached = 0.005f;

    /// <summary>The weight of the last 1/60 s in the speed of a swipe.</summary>
    private const float NewestWeight = 0.25f;

    /// <summary>
    /// The shortest movement that turns a page, in notches of the wheel. A trackpad sends smaller ones, and the first of a
    /// swipe can point in any direction.
    /// </summary>
    private const float ShortestScroll = 0.7f;

    /// <summary>Seconds without a wheel event after which the next one isn't due to the inertia of a trackpad.</summary>
    private const double ScrollPause = 0.08;

    /// <summary>After one second, less than this fraction is left of a trackpad's inertia.</summary>
    private const float InertiaRemainder = 0.35f;

    /// <summary>Fingers that push slowly get faster by less than this factor after they have turned the page.</summary>
    private const float Acceleration = 1.3f;

    private int _startingPage = -1;
    private int? _lockedPage;
    private float _previousPlace, _lastSetPlace, _velocity, _knownSize, _inertia;
    private double _scrolledAt;
    private Vector2 _scrolled;
    private bool _isNear;

    /// <summary>
    /// The minimum swipe distance for turning the page, as a fraction of a page. It decreases with fewer pages: with
    /// two, half of it is enough.
    /// </summary>
    [Set] public float SnapThreshold { get; set; } = 0.5f;

    /// <summary>The seconds by which the movement of a swipe is extrapolated.</summary>
    [Set] public float SnapPredictSeconds { get; set; } = 0.4f;

    [Set] public PagingIndicator? PagingIndicator { get; set; }

    public ScrollView ScrollRect { get; private set; } = null!;
    public LayoutRect ScrollContents => ScrollRect.Content;
    public LayoutRect LayoutRect => Rect;

    public int Page { get; private set; }
    public virtual int PageCount => ScrollContents.Object.Children.Count;

    protected bool DragStarted { get; private set; }

    /// <summary>The page that the dots show. A carousel has more pages than dots.</summary>
    protected virtual int IndicatedPage => Page;

    protected Axis Axis => axis;
    protected bool IsHorizontal => axis == Axis.Horizontal;

    private float ViewSize => SizeOf(Rect);
    private float PageSize => SizeOf(ScrollContents) / Math.Max(1, PageCount);

    /// <summary>The distance from the view's left edge to that of the content, or from its upper edge.</summary>
    private float ContentPlace
    {
        get => ScrollContents.GetInsetFromParentEdge(IsHorizontal ? Edge.Left : Edge.Top);
        set
        {
            ScrollContents.AnchoredPosition += IsHorizontal ? new Vector2(value - ContentPlace, 0) : new Vector2(0, ContentPlace - value);
            _lastSetPlace = value;
        }
    }

    /// <param name="snap">Whether to jump instead of gliding.</param>
    public void GoToPage(int targetPage, bool snap)
    {
        LockToPage(targetPage);
        if (snap && _lockedPage is { } page) ContentPlace = PlaceOf(page);
        UpdatePaginationInfo();
    }

    /// <summary>Glides to the page and stays there.</summary>
    public virtual void LockToPage(int targetPage)
    {
        ScrollRect.StopMovement();
        _lockedPage = Math.Clamp(targetPage, 0, Math.Max(0, PageCount - 1));
    }

    /// <summary>Lets the pages follow the finger.</summary>
    public virtual void Unlock()
    {
        ScrollRect.StopMovement();
        _lockedPage = null;
    }

    /// <summary>Returns the centred page, counted from 0, plus the fraction of the way to the next one.</summary>
    /// <param name="predictive">An additional movement in units.</param>
    public float GetContentPosition(float predictive = 0) =>
        PageCount == 0 ? 0 : (ViewSize / 2 - ContentPlace - predictive) / PageSize - 0.5f;

    public virtual void Update()
    {
        if (Clock.UnscaledDelta is > 0 and var seconds && DragStarted)
            _velocity = float.Lerp((ContentPlace - _previousPlace) / seconds, _velocity, MathF.Pow(1 - NewestWeight, seconds * 60));
        _previousPlace = ContentPlace;
        // The number of pages may have decreased.
        if (_lockedPage is { } page && !DragStarted) GlideTo(PlaceOf(Math.Min(page, PageCount - 1)));
        UpdatePaginationInfo();
    }

    /// <summary>Limits the drag to the neighbouring pages.</summary>
    public void LateUpdate()
    {
        AllowScrolling(PageCount > 1);
        if (!DragStarted) return;
        if (_startingPage >= PageCount)
        {
            // The dragged page was removed.
            DragStarted = false;
            LockToPage(PageCount - 1);
            return;
        }
        var (first, last) = (Math.Max(0, _startingPage - 1), Math.Min(PageCount - 1, _startingPage + 1));
        ContentPlace = Math.Clamp(ContentPlace, PlaceOf(last) - Give(last == _startingPage), PlaceOf(first) + Give(first == _startingPage));

        // At the ends, the content can only be dragged a little.
        float Give(bool isEnd) => isEnd ? PageSize * 0.12f : 0;
    }

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        // Drags in the other direction are for the content of the pages.
        if (IsHorizontal ? MathF.Abs(pointer.Delta.X) < MathF.Abs(pointer.Delta.Y) : MathF.Abs(pointer.Delta.X) > MathF.Abs(pointer.Delta.Y)) return;
        DragStarted = true;
        _startingPage = Page;
        _velocity = 0;
        Unlock();
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (DragStarted) UpdatePaginationInfo();
    }

    public virtual void OnEndDrag(PointerEvent pointer)
    {
        if (!DragStarted) return;
        DragStarted = false;
        var position = GetContentPosition(_velocity * SnapPredictSeconds);
        var target = Math.Clamp(ClosestTo(position), _startingPage - 1, _startingPage + 1);
        // The swipe was long enough to turn the page, though the nearest page is still the same.
        if (target == _startingPage && MathF.Abs(position - target) > SnapThreshold * (PageCount - 1) / PageCount) target += Math.Sign(position - target);
        LockToPage(target);
        _startingPage = -1;
    }

    /// <summary>One page at a time, however fast the wheel turns. The inertia of a trackpad turns no further ones.</summary>
    public virtual void OnScroll(PointerEvent pointer)
    {
        if (_lockedPage is null || PageCount < 2) return;
        // Undoes the scrolling of the view beside this one.
        ContentPlace = _lastSetPlace;
        var (by, pause) = (pointer.ScrollDelta, Clock.RealTime - _scrolledAt);
        _scrolledAt = Clock.RealTime;
        if (pause > ScrollPause) (_scrolled, _inertia) = (default, 0);
        _inertia *= MathF.Pow(InertiaRemainder, (float)pause);
        if (by.Length() < _inertia) return;
        if (_isNear)
        {
            _scrolled += by;
            if (_scrolled.Length() < ShortestScroll) return;
            LockToPage(Page + Math.Sign(IsHorizontal && MathF.Abs(_scrolled.X) > MathF.Abs(_scrolled.Y) ? _scrolled.X : -_scrolled.Y));
            (_scrolled, _isNear) = (default, false);
        }
        // Set only after a page has turned, so that a weak swipe counts as a whole.
        _inertia = by.Length() * Acceleration;
    }

    /// <summary>Updates the current page.</summary>
    public void UpdatePaginationInfo()
    {
        Page = ClosestTo(GetContentPosition());
        if (PagingIndicator.IsAlive()) PagingIndicator.SelectedPage = IndicatedPage;
    }

    /// <summary>Jumps back by a number of pages, between pages that look the same.</summary>
    protected void Shift(int pages)
    {
        ContentPlace -= pages * PageSize;
        _previousPlace = ContentPlace;
        _velocity = 0;
        UpdatePaginationInfo();
    }

    protected override void OnCreated()
    {
        ScrollRect = Object.Need<ScrollView>();
        (ScrollRect.Horizontal, ScrollRect.Vertical) = (false, false);
        AllowScrolling(true);
        // This class decides where the pages stop.
        ScrollRect.Inertia = false;
        ScrollRect.Limit = ScrollLimit.None;
    }

    protected override void OnFirstFrame()
    {
        if (_lockedPage is null) GoToPage(Page, snap: true);
    }

    protected override void OnDisabled()
    {
        if (DragStarted) LockToPage(Page);
        DragStarted = false;
    }

    private void GlideTo(float place)
    {
        // After a new layout, the pages jump to their positions; only after a drag do they glide.
        var size = ViewSize + SizeOf(ScrollContents);
        var left = size == _knownSize ? (place - ContentPlace) * MathF.Pow(GlideRemainder, Clock.UnscaledDelta) : 0;
        _knownSize = size;
        _isNear = MathF.Abs(left) < PageSize * Reached;
        ContentPlace = MathF.Abs(left) < Close ? place : place - left;
    }

    private int ClosestTo(float position) => PageCount == 0 ? 0 : Math.Clamp((int)MathF.Ceiling(position - 0.5f), 0, PageCount - 1);

    private float PlaceOf(int page) => ViewSize / 2 - (page + 0.5f) * PageSize;

    private float SizeOf(LayoutRect rect) => IsHorizontal ? rect.Width : rect.Height;

    private void AllowScrolling(bool isAllowed)
    {
        if (IsHorizontal) ScrollRect.Horizontal = isAllowed;
        else ScrollRect.Vertical = isAllowed;
    }
}
