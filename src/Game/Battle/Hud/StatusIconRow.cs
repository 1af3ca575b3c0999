using Vantorial.Engine;

namespace QV;

/// <summary>Shows the newest status icons of its object on a plate, and how many more there are.</summary>
public sealed class StatusIconRow : Component, ILateUpdate
{
    private readonly List<SceneObject> _icons = [];
    private int _shownAtMost;

    public const int UsualIcons = 3;

    [Set] public int MostIcons { get; set; } = UsualIcons;

    /// <summary>Units for an icon with its distance to the next one, and for both ends of the plate.</summary>
    [Set] public float IconSize { get; init; } = 21;
    [Set] public float Ends { get; init; } = 3;

    /// <summary>The background. It is hidden without icons.</summary>
    [Set] public required Drawable Plate { get; init; }

    /// <summary>The number of hidden icons. It is the last object of the row.</summary>
    [Set] public required Label More { get; init; }

    public void LateUpdate()
    {
        if (!HasChanged()) return;
        _shownAtMost = MostIcons;
        _icons.Clear();
        _icons.AddRange(Object.Children.Where(child => child != More.Object && child.IsAlive()));
        var hidden = Math.Max(0, _icons.Count - MostIcons);
        for (var i = 0; i < _icons.Count; i++) Show(_icons[i], i >= hidden);
        More.Object.Active = hidden > 0;
        More.Object.SiblingIndex = _icons.Count;
        More.Text = Util.Format("+{0}", hidden);
        Plate.Object.Active = _icons.Count > 0;
        Plate.Object.Rect.SetSize(Axis.Horizontal, Ends + IconSize * (_icons.Count - hidden + (hidden > 0 ? 1 : 0)));
    }

    protected override void OnCreated() => Plate.Object.Active = More.Object.Active = false;

    private bool HasChanged()
    {
        if (_shownAtMost != MostIcons) return true;
        var count = 0;
        foreach (var child in Object.Children)
        {
            if (child == More.Object || !child.IsAlive()) continue;
            if (count == _icons.Count || _icons[count] != child) return true;
            count++;
        }
        return count != _icons.Count;
    }

    /// <summary>Hidden icons stay active, since they remove themselves when their skill ends.</summary>
    private static void Show(SceneObject icon, bool isShown)
    {
        icon.GetOrAdd<LayoutElement>().Ignore = !isShown;
        var group = icon.GetOrAdd<Group>();
        (group.Opacity, group.BlocksTouches) = (isShown ? 1 : 0, isShown);
    }
}
