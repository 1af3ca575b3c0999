using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows a dot for each page and highlights the current one. It creates the dots unless they already exist.
/// </summary>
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

    /// <summary>The picture for the current page, if it differs.</summary>
    [Set] public Picture? SelectedDot { get; set; }

    [Set] public Picture? LockSprite { get; set; }

    /// <summary>The size of the created dots. -1 uses the size of the picture.</summary>
    [Set] public float PreferredWidth { get; set; } = -1;
    [Set] public float PreferredHeight { get; set; } = -1;

    /// <summary>Whether the last page is still locked.</summary>
    [Set] public bool LastIsLocked { get; set; }

    public event Action<PagingIndicator, int>? Observers;

    /// <summary>-1 if there are no pages.</summary>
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

    /// <summary>If false, the existing children are used as dots.</summary>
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
        // Objects destroyed in this frame are still children.
        var dots = Object.Children.Where(static dot => dot.IsAlive()).ToList();
        foreach (var surplus in dots.Skip(_pageCount)) surplus.Destroy();
        for (var i = dots.Count; i < _pageCount; i++)
        {
            var isLock = LastIsLocked && i == _pageCount - 1;
            var dot = new SceneObject($"Page{i:00}", Object);
            dot.Add(new Image { Picture = isLock ? LockSprite : Dot, KeepAspect = true });
            if (isLock) dot.Add(new LayoutElement { MinWidth = LockSize, MinHeight = LockSize, PreferredWidth = LockSize, PreferredHeight = LockSize });
            else if (PreferredWidth > 0 && PreferredHeight > 0)
                dot.Add(new LayoutElement { PreferredWidth = PreferredWidth, PreferredHeight = PreferredHeight });
        }
    }

    private void Light(SceneObject dot, bool selected)
    {
        if (dot.Get<Image>() is not { } image) return;
        image.Color = selected ? SelectedColor : NormalColor;
        if (SelectedDot is not null && image.Picture != LockSprite) image.OverridePicture = selected ? SelectedDot : null;
    }
}
