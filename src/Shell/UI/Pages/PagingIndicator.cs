using Vantorial.Engine;

namespace QV;

/// <summary>A dot for each page, the present one lit. It makes its dots itself unless it is told that they are there.</summary>
public sealed class PagingIndicator : Component
{
    private const float LockSize = 20;

    private static readonly Color NormalColor = Color.White.WithAlpha(128 / 255f);
    private static readonly Color SelectedColor = Color.White;

    private int _selectedPage = -1;
    private int _pageCount;
    private bool _createDotObjects = true;
    private bool _isThere;

    [Set] public Picture? Dot { get; set; }

    /// <summary>On the present page, if it has another shape.</summary>
    [Set] public Picture? SelectedDot { get; set; }

    [Set] public Picture? LockSprite { get; set; }

    /// <summary>Of the dots that it makes; -1 leaves them as large as their picture.</summary>
    [Set] public float PreferredWidth { get; set; } = -1;
    [Set] public float PreferredHeight { get; set; } = -1;

    /// <summary>The last page can't be opened yet.</summary>
    [Set] public bool LastIsLocked { get; set; }

    public event Action<PagingIndicator, int>? Observers;

    /// <summary>-1 while there are no pages.</summary>
    public int SelectedPage
    {
        get => _selectedPage;
        set
        {
            if (value == _selectedPage) return;
            var page = Math.Min(Math.Max(value, 0), _pageCount - 1);
            var index = 0;
            foreach (var dot in Object.Children)
                if (dot.IsAlive()) Light(dot, index++ == page);
            var changed = page != _selectedPage;
            _selectedPage = page;
            if (changed) Observers?.Invoke(this, page);
        }
    }

    [Set]
    public int PageCount
    {
        get => _pageCount;
        set
        {
            if (value == _pageCount) return;
            _pageCount = value;
            if (_isThere) Refresh();
        }
    }

    /// <summary>Off: its children are the dots.</summary>
    [Set]
    public bool CreateDotObjects
    {
        get => _createDotObjects;
        set
        {
            if (value == _createDotObjects) return;
            _createDotObjects = value;
            if (value && _isThere) AdjustDots();
        }
    }

    protected override void OnCreated()
    {
        _isThere = true;
        if (_pageCount > 0) Refresh();
    }

    private void Refresh()
    {
        if (_createDotObjects) AdjustDots();
        var page = Math.Clamp(_selectedPage, 0, _pageCount);
        _selectedPage = -1;
        SelectedPage = page;
    }

    private void AdjustDots()
    {
        // Those that were destroyed in this frame are still children.
        var dots = Object.Children.Where(static dot => dot.IsAlive()).ToList();
        foreach (var surplus in dots.Skip(_pageCount)) surplus.Destroy();
        for (var i = dots.Count; i < _pageCount; i++)
        {
            var isLock = LastIsLocked && i == _pageCount - 1;
            var dot = new SceneObject($"Page{i:00}", Object);
            dot.Add(new Image { Picture = isLock ? LockSprite : Dot, KeepAspect = true, Touchable = false });
            if (isLock) dot.Add(new LayoutElement { MinWidth = LockSize, MinHeight = LockSize });
            else if (PreferredWidth > 0 && PreferredHeight > 0) dot.Add(new LayoutElement { PreferredWidth = PreferredWidth, PreferredHeight = PreferredHeight });
        }
    }

    private void Light(SceneObject dot, bool selected)
    {
        if (dot.Get<Image>() is not { } image) return;
        image.Color = selected ? SelectedColor : NormalColor;
        if (SelectedDot is not null) image.OverridePicture = selected ? SelectedDot : null;
    }
}
