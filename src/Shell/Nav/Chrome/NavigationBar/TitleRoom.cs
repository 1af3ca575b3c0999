using Vantorial.Engine;

namespace QV;

/// <summary>
/// Keeps the title beside it clear of the buttons at its right, which screens add and hide at any time. A title that fits in the
/// middle of the bar stays there.
/// </summary>
public sealed class TitleRoom : Component, ILateUpdate
{
    private const float Gap = 4;

    private Label _title = null!;
    private float _right, _width, _taken;
    private string _text = "";

    [Set] public required SceneObject Buttons { get; init; }

    protected override void OnCreated()
    {
        _title = Object.Need<Label>();
        (_right, _width) = (_title.Rect.OffsetMax.X, _title.Rect.Width);
    }

    public void LateUpdate()
    {
        // The right edge that the title has without any buttons.
        var edge = _title.Rect.Box.Right + _right - _title.Rect.OffsetMax.X;
        var taken = Math.Max(0, edge + Gap - FindLeftEdge(Buttons));
        if (taken == _taken && _title.Text == _text) return;
        (_taken, _text) = (taken, _title.Text);
        var space = (_width - Math.Min(_width, _title.GetPreferredSize().X)) / 2;
        _title.Rect.OffsetMax = _title.Rect.OffsetMax with { X = _right - (space < taken ? taken : 0) };
    }

    /// <summary>Returns the left edge of the visible buttons, in the title's space.</summary>
    private float FindLeftEdge(SceneObject parent)
    {
        var edge = float.PositiveInfinity;
        foreach (var child in parent.Children)
        {
            if (!child.Active) continue;
            edge = Math.Min(edge, child.Get<HorizontalGroup>().IsAlive()
                ? FindLeftEdge(child)
                : child.Rect.ToSpaceOf(_title.Rect, new(child.Rect.Box.Left, 0, 0)).X);
        }
        return edge;
    }
}
