using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// The layout attributes of an object. On a page: <c>fill="left top right bottom"</c> (margins, or empty for none),
/// <c>dock="bottom" size="44"</c>, or <c>anchor="top right" at="8 12" size="48 48"</c>. "at" is the distance from the
/// anchored edges, or the offset right and down from the centre; "*" as a size stretches. Without any of these, the
/// object fills its parent. Layout groups use only the size; without one, they use the preferred size. Outside of
/// pages: <c>position</c>, <c>turn</c>, <c>scale</c>.
/// </summary>
internal sealed class Placement
{
    public static readonly string[] AttributeNames = ["fill", "dock", "anchor", "at", "size", "pivot", "position", "turn", "scale"];

    private Insets? _fill;
    private Edge? _dock;
    private Vector2 _anchor = new(0, 1);
    private Vector2 _at;
    private float? _width, _height;
    private bool _stretchesWide, _stretchesHigh;
    private Vector2? _pivot;
    private Vector3? _position, _scale;
    private Quaternion? _turn;
    private bool _isSpecified;

    public static Placement Read(Element element, List<FileProblem> problems)
    {
        var place = new Placement();
        foreach (var (name, value, isEmptyParameter) in element.Attributes)
        {
            if (isEmptyParameter || !AttributeNames.Contains(name)) continue;
            try { place.Read(name, value); }
            catch (FormatException error) { problems.Add(element.Problem($"{name}=\"{value}\": {error.Message}")); }
        }
        if (place is { _dock: { } edge, _width: null, _height: null })
            problems.Add(element.Problem($"dock=\"{edge}\" needs a size: how {(edge is Edge.Left or Edge.Right ? "wide" : "high")} it is"));
        return place;
    }

    public void Apply(Transform transform)
    {
        if (transform is LayoutRect rect) Apply(rect);
        if (_position is { } position) transform.LocalPosition = position;
        if (_turn is { } turn) transform.LocalRotation = turn;
        if (_scale is { } scale) transform.LocalScale = scale;
    }

    private void Apply(LayoutRect rect)
    {
        rect.WidthSource = _stretchesWide ? SizeSource.Rest : _width is null ? SizeSource.Elements : SizeSource.Own;
        rect.HeightSource = _stretchesHigh ? SizeSource.Rest : _height is null ? SizeSource.Elements : SizeSource.Own;
        if (_pivot is { } pivot) rect.Pivot = pivot;
        if (_dock is { } edge) Dock(rect, edge, _fill ?? default);
        else if (_fill is { } insets) rect.Fill(insets);
        else if (!_isSpecified) rect.Fill();
        else
        {
            Anchor(rect, Axis.Horizontal, _anchor.X, _at.X, _width, _stretchesWide);
            Anchor(rect, Axis.Vertical, 1 - _anchor.Y, _at.Y, _height, _stretchesHigh);
        }
    }

    private void Dock(LayoutRect rect, Edge edge, Insets margins)
    {
        var thickness = edge is Edge.Left or Edge.Right ? _width ?? rect.Width : _height ?? _width ?? rect.Height;
        rect.Fill(margins);
        rect.SetInset(edge, edge switch { Edge.Left => margins.Left, Edge.Right => margins.Right, Edge.Top => margins.Top, _ => margins.Bottom }, thickness);
    }

    /// <param name="part">0 for the left or top edge, 1 for the right or bottom edge.</param>
    private static void Anchor(LayoutRect rect, Axis axis, float part, float at, float? size, bool stretches)
    {
        var length = size ?? LayoutRect.Along(rect.Size, axis);
        if (stretches)
        {
            rect.AnchorMin = LayoutRect.With(rect.AnchorMin, axis, 0);
            rect.AnchorMax = LayoutRect.With(rect.AnchorMax, axis, 1);
            rect.SizeDelta = LayoutRect.With(rect.SizeDelta, axis, -2 * at);
            rect.AnchoredPosition = LayoutRect.With(rect.AnchoredPosition, axis, at - 2 * at * LayoutRect.Along(rect.Pivot, axis));
        }
        else if (part is 0 or 1) rect.SetInset(axis == Axis.Horizontal ? part == 0 ? Edge.Left : Edge.Right : part == 0 ? Edge.Top : Edge.Bottom, at, length);
        else
        {
            var up = axis == Axis.Horizontal ? part : 1 - part;
            rect.AnchorMin = LayoutRect.With(rect.AnchorMin, axis, up);
            rect.AnchorMax = LayoutRect.With(rect.AnchorMax, axis, up);
            rect.SizeDelta = LayoutRect.With(rect.SizeDelta, axis, length);
            var middle = axis == Axis.Horizontal ? at : -at;
            rect.AnchoredPosition = LayoutRect.With(rect.AnchoredPosition, axis, middle + (LayoutRect.Along(rect.Pivot, axis) - 0.5f) * length);
        }
    }

    private void Read(string word, string value)
    {
        _isSpecified |= word is not ("pivot" or "turn" or "scale" or "position");
        switch (word)
        {
            case "fill": _fill = value == "" ? default(Insets) : ValueReader.ReadInsets(value); break;
            case "dock": _dock = (Edge)ValueReader.Read(typeof(Edge), value)!; break;
            case "anchor": _anchor = ReadAnchor(value); break;
            case "at": _at = (Vector2)ValueReader.Read(typeof(Vector2), value)!; break;
            case "size": ReadSize(value); break;
            case "pivot": _pivot = (Vector2)ValueReader.Read(typeof(Vector2), value)!; break;
            case "position": _position = (Vector3)ValueReader.Read(typeof(Vector3), value)!; break;
            case "turn": _turn = (Quaternion)ValueReader.Read(typeof(Quaternion), value)!; break;
            case "scale":
                var numbers = ValueReader.Numbers(value, 1, 2, 3);
                _scale = new(numbers[0], numbers[numbers.Length > 1 ? 1 : 0], numbers.Length > 2 ? numbers[2] : 1);
                break;
        }
    }

    private void ReadSize(string value)
    {
        var words = value.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length is < 1 or > 2) throw new FormatException("write a width and a height; * stretches");
        (_stretchesWide, _stretchesHigh) = (words[0] == "*", words[^1] == "*");
        if (!_stretchesWide) _width = ValueReader.Numbers(words[0], 1)[0];
        if (words.Length > 1 && !_stretchesHigh) _height = ValueReader.Numbers(words[1], 1)[0];
        if (words.Length == 1 && !_stretchesWide) _height = _width;
    }

    private static Vector2 ReadAnchor(string value)
    {
        var anchor = new Vector2(0.5f, 0.5f);
        foreach (var word in value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            anchor = word switch
            {
                "left" => anchor with { X = 0 },
                "right" => anchor with { X = 1 },
                "top" => anchor with { Y = 1 },
                "bottom" => anchor with { Y = 0 },
                "center" or "middle" => anchor,
                _ => throw new FormatException($"there are left, right, top, bottom and center, no {word}"),
            };
        return anchor;
    }
}
