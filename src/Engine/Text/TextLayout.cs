using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// A text that is shaped, broken into lines and positioned. Coordinates start at the upper left corner of the box, Y
/// down. Indices are UTF-16 units of the text without markup.
/// </summary>
public sealed class TextLayout : IDisposable
{
    /// <summary>The height of inline pictures, relative to the line.</summary>
    internal const float PictureHeight = 0.9f;

    private const float ShrinkStep = 0.94f;

    /// <summary>The tolerance for rounding errors.</summary>
    private const float Slack = 0.01f;

    private readonly ShapedText _text;
    private readonly List<TextLine> _lines = [];
    private readonly float[] _lefts;
    private readonly float _scale = 1;
    private TextPaint? _paint;

    /// <summary>The size of the text, which may exceed its box.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>The font size after shrinking to fit.</summary>
    public float FontSize => _text.Style.Size * _scale;

    public int LineCount => _lines.Count;

    /// <summary>The text without markup.</summary>
    public string Text => _text.Text;

    /// <summary>Whether the box has room for the whole text, if necessary at the smallest size.</summary>
    public bool FitsBox { get; }

    /// <param name="box">The available size; infinity for no limit.</param>
    public TextLayout(Fonts fonts, string text, TextStyle style, Vector2 box, TextSprites? sprites = null)
        : this(new ShapedText(fonts, text, style, sprites), box) { }

    internal TextLayout(ShapedText text, Vector2 box)
    {
        _text = text;
        var style = text.Style;
        Break(box.X);
        for (var least = style.SmallestSize / style.Size; least > 0 && _scale > least && !Fits(box);)
        {
            _scale = MathF.Max(_scale * ShrinkStep, least);
            Break(box.X);
        }
        FitsBox = Fits(box);
        if (style.Overflow == TextOverflow.Ellipsis) Shorten(box);
        _lefts = new float[text.Letters.Count];
        Place(box);
    }

    /// <summary>Returns the link at a position, or null.</summary>
    public string? LinkAt(Vector2 point)
    {
        if (point.Y < 0 || LineAt(point.Y) is not { } line || point.Y > line.Bottom) return null;
        for (var i = line.First; i < line.End; i++)
        {
            var away = point.X - _lefts[i];
            if (away >= 0 && away < Advance(i) && _text.Looks[_text.Letters[i].Look].Marks.Link is { } link) return link;
        }
        return null;
    }

    /// <summary>Returns the top and the height of a cursor before that index.</summary>
    public (Vector2 Top, float Height) CaretAt(int index)
    {
        var (line, letter) = Find(index);
        return (new(CaretLeft(line, letter, index), line.Top), line.Height);
    }

    /// <summary>Returns the index nearest to a position.</summary>
    public int IndexAt(Vector2 point)
    {
        var line = LineAt(point.Y) ?? _lines[^1];
        var (nearest, distance) = (-1, float.MaxValue);
        for (var i = line.First; i < line.End; i++)
        {
            var away = MathF.Max(0, MathF.Max(_lefts[i] - point.X, point.X - _lefts[i] - Advance(i)));
            if (away <= distance) (nearest, distance) = (i, away);
        }
        if (nearest < 0) return Text.Length;
        var letter = _text.Letters[nearest];
        var isBehind = point.X > _lefts[nearest] + Advance(nearest) / 2 != letter.IsBackwards;
        // The index after the last letter of a line belongs to the next line.
        var mayEndLine = nearest + 1 < line.End || line == _lines[^1];
        return isBehind && mayEndLine && letter.Kind != LetterKind.Break ? letter.End : letter.Start;
    }

    /// <summary>Returns the line that contains the index, with its start and end.</summary>
    internal (int Line, int Start, int End) LineOf(int index)
    {
        var line = Find(index).Line;
        var isLast = line == _lines[^1];
        var start = line.First < line.End ? _text.Letters[line.First].Start : Text.Length;
        return (_lines.IndexOf(line), start, isLast || line.First == line.End ? Text.Length : _text.Letters[line.End - 1].Start);
    }

    /// <summary>Returns the bounds of a text range within one line, or null if the line has none of it.</summary>
    internal SKRect? BoxOf(int line, int start, int end)
    {
        var (current, left, right) = (_lines[line], float.MaxValue, float.MinValue);
        for (var i = current.First; i < current.End; i++)
        {
            var letter = _text.Letters[i];
            if (letter.Start >= end || letter.End <= start) continue;
            (left, right) = (MathF.Min(left, _lefts[i]), MathF.Max(right, _lefts[i] + Advance(i)));
        }
        return left <= right ? new SKRect(left, current.Top, right, current.Bottom) : null;
    }

    /// <summary>Created on first use, since text that is only measured doesn't need it.</summary>
    internal TextPaint Paint => _paint ??= new TextPaint(_text, _lines, _lefts, _scale);

    public void Dispose() => _paint?.Dispose();

    private float Advance(int letter) => _text.Letters[letter].Advance * _scale;

    private TextLine? LineAt(float y)
    {
        foreach (var line in _lines)
            if (y < line.Bottom) return line;
        return null;
    }

    /// <summary>Finds the letter at an index; -1 at the end of the text.</summary>
    private (TextLine Line, int Letter) Find(int index)
    {
        var letters = _text.Letters;
        if (letters.Count == 0 || index >= letters[^1].End) return (_lines[^1], -1);
        var (low, high) = (0, letters.Count - 1);
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            if (letters[middle].Start <= index) low = middle;
            else high = middle - 1;
        }
        var line = _lines.Count - 1;
        while (_lines[line].First > low) line--;
        return (_lines[line], low < _lines[line].End ? low : -1);
    }

    private float CaretLeft(TextLine line, int index, int at)
    {
        if (index < 0)
        {
            if (line.First == line.End) return line.Left;
            var last = line.End - 1;
            return _text.Letters[last].IsBackwards ? _lefts[last] : _lefts[last] + Advance(last);
        }
        var letter = _text.Letters[index];
        // The characters of a ligature share its width equally.
        var offset = Advance(index) * Math.Clamp((at - letter.Start) / (float)(letter.End - letter.Start), 0, 1);
        return letter.IsBackwards ? _lefts[index] + Advance(index) - offset : _lefts[index] + offset;
    }

    // --- Lines

    /// <summary>A single line may be higher than its box, since the line height includes space that letters rarely use.</summary>
    private bool Fits(Vector2 box) =>
        Size.X <= box.X + Slack && (_lines.Count == 1 || Size.Y <= box.Y + Slack) && !_lines.Exists(line => line.BreaksWord);

    private void Break(float width)
    {
        _lines.Clear();
        var letters = _text.Letters;
        var room = _text.Style.Wraps ? width / _scale + Slack : float.PositiveInfinity;
        var (first, wordEnd, x) = (0, 0, 0f);
        for (var i = 0; i < letters.Count; i++)
        {
            var letter = letters[i];
            x += letter.Advance;
            if (letter.Kind == LetterKind.Break)
            {
                AddLine(first, i + 1);
                (first, x) = (i + 1, 0);
            }
            else if (x > room && letter.Kind != LetterKind.Space && i > first)
            {
                // Move the whole word to the next line.
                var cutsWord = wordEnd <= first;
                var next = cutsWord ? i : wordEnd;
                AddLine(first, next, cutsWord);
                (first, x, i) = (next, 0, next - 1);
            }
            else if (letter.EndsWord) wordEnd = i + 1;
        }
        if (first < letters.Count || letters.Count == 0 || letters[^1].Kind == LetterKind.Break) AddLine(first, letters.Count);

        Size = Vector2.Zero;
        foreach (var line in _lines) Size = new(MathF.Max(Size.X, line.Width), Size.Y + line.Height);
    }

    private void AddLine(int first, int end, bool cutsWord = false)
    {
        // An empty line takes its height from the text before it.
        var look = _text.Looks[first < end ? _text.Letters[first].Look : ^1];
        var (ascent, descent) = (look.Size * look.Face.Ascent, look.Size * look.Face.Descent);
        for (var i = first; i < end; i++)
        {
            if (i > first && _text.Letters[i].Look == _text.Letters[i - 1].Look) continue;
            look = _text.Looks[_text.Letters[i].Look];
            (ascent, descent) = (MathF.Max(ascent, look.Size * look.Face.Ascent), MathF.Max(descent, look.Size * look.Face.Descent));
        }
        var natural = (ascent + descent) * _scale;
        var height = natural * _text.Style.LineHeight;
        // Distribute the additional line height equally above and below.
        var baseline = ascent * _scale + (height - natural) / 2;
        var width = WidthOf(first, end) * _scale;
        _lines.Add(new() { First = first, End = end, BreaksWord = cutsWord, Width = width, Height = height, Ascent = baseline });
    }

    private float WidthOf(int first, int end)
    {
        while (end > first && _text.Letters[end - 1].Kind != LetterKind.Ink) end--;
        var width = 0f;
        for (var i = first; i < end; i++) width += _text.Letters[i].Advance;
        return width;
    }

    /// <summary>Removes lines that don't fit and adds an ellipsis.</summary>
    private void Shorten(Vector2 box)
    {
        var (fitting, height) = (0, 0f);
        while (fitting < _lines.Count && height + _lines[fitting].Height <= box.Y + Slack) height += _lines[fitting++].Height;
        fitting = Math.Max(fitting, 1);
        var goesOn = fitting < _lines.Count;
        if (goesOn) _lines.RemoveRange(fitting, _lines.Count - fitting);

        Size = Vector2.Zero;
        foreach (var line in _lines)
        {
            if (line.Width > box.X + Slack || (goesOn && line == _lines[^1])) EndWithEllipsis(line, box.X / _scale);
            Size = new(MathF.Max(Size.X, line.Width), Size.Y + line.Height);
        }
    }

    private void EndWithEllipsis(TextLine line, float width)
    {
        if (line.First == line.End) return;
        var look = _text.Looks[_text.Letters[line.First].Look];
        var dots = look.Size * look.Face.EllipsisWidth;
        var (end, x) = (line.First, dots);
        for (; end < line.End && _text.Letters[end].Kind != LetterKind.Break; end++)
        {
            x += _text.Letters[end].Advance;
            if (x > width) break;
        }
        while (end > line.First && _text.Letters[end - 1].Kind == LetterKind.Space) end--;
        (line.End, line.HasEllipsis, line.Width) = (end, true, (WidthOf(line.First, end) + dots) * _scale);
    }

    // --- Places

    private void Place(Vector2 box)
    {
        var (align, clips) = (_text.Style.Align, _text.Style.Overflow == TextOverflow.Clip);
        var y = Before(box.Y - Size.Y, Axis.Vertical);
        foreach (var line in _lines)
        {
            (line.Left, line.Top) = (Before(box.X - line.Width, Axis.Horizontal), y);
            y += line.Height;
            var x = line.Left;
            if (_text.IsMixed) PlaceMixed(line);
            else
                for (var i = line.First; i < line.End; i++)
                {
                    _lefts[i] = x;
                    x += Advance(i);
                }
        }

        // Clipped text that is too large starts at the left or top edge, so that its beginning is readable.
        float Before(float room, Axis axis) => !float.IsFinite(room) || (clips && room < 0) ? 0 : room * align.Share(axis);
    }

    /// <summary>Reverses right-to-left runs, the innermost first.</summary>
    private void PlaceMixed(TextLine line)
    {
        var letters = _text.Letters;
        var end = line.End;
        while (end > line.First && letters[end - 1].Kind != LetterKind.Ink) end--;
        var order = new int[end - line.First];
        for (var i = 0; i < order.Length; i++) order[i] = line.First + i;
        for (var level = 2; level > 0; level--)
            for (var from = 0; from < order.Length; from++)
            {
                var to = from;
                while (to < order.Length && letters[order[to]].Level >= level) to++;
                if (to > from) Array.Reverse(order, from, to - from);
                from = to;
            }
        var x = line.Left;
        foreach (var letter in order)
        {
            _lefts[letter] = x;
            x += Advance(letter);
        }
        // Trailing spaces keep their own direction.
        var left = line.Left;
        for (var i = end; i < line.End; i++)
        {
            if (letters[i].IsBackwards) left -= Advance(i);
            _lefts[i] = letters[i].IsBackwards ? left : x;
            if (!letters[i].IsBackwards) x += Advance(i);
        }
    }
}
