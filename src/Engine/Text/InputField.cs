using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// A text field. The cursor moves by grapheme clusters, so that one key press deletes a whole emoji. The text is shown
/// by a separate label, which scrolls with the cursor.
/// </summary>
public class InputField : Drawable, IKeyHandler, IPointerDown, IDrag
{
    private const double BlinkSeconds = 0.55;

    private string _text = "";
    private string _composed = "";
    private int _composedCursor;
    private int _cursor, _anchor;
    private double _movedAt;
    private EditEnd _endsWith = EditEnd.FocusLost;

    [Set] public required Label Label { get; set; }

    /// <summary>Visible while the text is empty.</summary>
    [Set] public Label? Placeholder { get; set; }

    /// <summary>Visible while the field is being edited.</summary>
    [Set] public SceneObject? Highlight { get; set; }

    /// <summary>The maximum length in grapheme clusters; 0 for no limit. Longer input is cut.</summary>
    [Set] public int Limit { get; set; }

    /// <summary>Whether the limit counts UTF-16 units instead, of which an emoji has several. It is never cut in half.</summary>
    [Set] public bool LimitsUnits { get; set; }

    [Set] public bool Multiline { get; set; }
    [Set] public Color SelectionColor { get; set; } = new(0.31f, 0.66f, 0.65f, 0.6f);
    [Set] public EventList<string> OnChanged { get; set; } = new();
    [Set] public EventList<EditEnd> OnEnded { get; set; } = new();

    /// <summary>Returns the text to use after a change, or null to reject the change.</summary>
    public Func<string, string?>? Validator { get; set; }

    public bool IsEditing => World.Keyboard.Focused == this;

    [Set]
    public string Text
    {
        get => _text;
        set
        {
            value = IsCreated ? Letters.Rewrite(value ?? "") : value ?? "";
            if (value == _text) return;
            _text = value;
            if (!IsCreated) return;
            _composed = "";
            (_cursor, _anchor) = (Snap(_cursor), Snap(_anchor));
            Show();
            OnChanged.Invoke(value);
        }
    }

    /// <summary>The cursor position in UTF-16 units, always between two grapheme clusters.</summary>
    public int Cursor => _cursor;

    public string Selected => _text[SelectionStart..SelectionEnd];

    public int LetterCount => Letters.CountLetters(_text);

    /// <summary>How much still fits. Only for fields with a limit.</summary>
    public int Room => Limit - Measure(_text);

    public override Box Bounds => Rect.Box;

    private TextHooks Letters => World.Service<TextHooks>();
    private int SelectionStart => Math.Min(_cursor, _anchor);
    private int SelectionEnd => Math.Max(_cursor, _anchor);

    public InputField() => Touchable = true;

    /// <summary>Starts editing, with the cursor at the end.</summary>
    public void Edit() => EditAt(_text.Length);

    public void EndEditing(EditEnd why = EditEnd.FocusLost)
    {
        if (!IsEditing) return;
        _endsWith = why;
        World.Keyboard.Focus(null);
    }

    public void OnFocusLost()
    {
        var why = _endsWith;
        _endsWith = EditEnd.FocusLost;
        _composed = "";
        _anchor = _cursor;
        Label.Scroll = Vector2.Zero;
        if (Highlight.IsAlive()) Highlight.Active = false;
        Show();
        OnEnded.Invoke(why);
    }

    public void OnText(string text)
    {
        _composed = "";
        Insert(text);
        Show();
    }

    public void OnTextComposed(string text, int cursor)
    {
        (_composed, _composedCursor) = (text, Math.Clamp(cursor, 0, text.Length));
        Show();
    }

    public void OnKey(InputEvent.KeyPressed key)
    {
        // While composing, the input method handles all keys.
        if (_composed != "") return;
        switch (key.Key)
        {
            case Key.Enter when Multiline && !key.Control: Insert("\n"); break;
            case Key.Enter: EndEditing(EditEnd.Enter); break;
            case Key.Escape: EndEditing(EditEnd.Escape); break;
            case Key.Backspace: Delete(Before(_cursor)); break;
            case Key.Delete: Delete(After(_cursor)); break;
            case Key.Left: Move(_cursor != _anchor && !key.Shift ? SelectionStart : Before(_cursor), key.Shift); break;
            case Key.Right: Move(_cursor != _anchor && !key.Shift ? SelectionEnd : After(_cursor), key.Shift); break;
            case Key.Up: MoveLine(-1, key.Shift); break;
            case Key.Down: MoveLine(1, key.Shift); break;
            case Key.Home: Move(key.Control ? 0 : Label.Layout.LineOf(_cursor).Start, key.Shift); break;
            case Key.End: Move(key.Control ? _text.Length : Label.Layout.LineOf(_cursor).End, key.Shift); break;
            case Key.A when key.Control:
                _anchor = 0;
                Move(_text.Length, selects: true);
                break;
            case Key.C when key.Control: Copy(); break;
            case Key.X when key.Control && Selected != "":
                Copy();
                Delete(_cursor);
                break;
            case Key.V when key.Control: Insert(World.Service<Clipboard>().Text); break;
        }
    }

    public void OnPointerDown(PointerEvent pointer) => EditAt(IndexAt(pointer.Position));

    public void OnDrag(PointerEvent pointer) => Move(IndexAt(pointer.Position), selects: true);

    protected override void OnCreated()
    {
        // Player input must not be interpreted as markup.
        Label.Rich = false;
        Label.Wraps = Multiline;
        Label.Overflow = TextOverflow.Clip;
        Label.SmallestSize = 0;
        if (Highlight.IsAlive()) Highlight.Active = false;
        _text = Letters.Rewrite(_text);
        Show();
    }

    protected internal override void Draw(Painter painter)
    {
        if (!IsEditing) return;
        var layout = Label.Layout;
        var cursor = _composed == "" ? _cursor : SelectionStart + _composedCursor;
        var (top, height) = layout.CaretAt(cursor);
        Label.Scroll = Follow(Label.Scroll, layout.Size, top, top + new Vector2(0, height), Label.Rect.Size);

        var box = Label.Rect.Box;
        var corner = Label.Transform.ToSpaceOf(Transform, new(box.Left, box.Top, 0));
        painter.Skia.Save();
        // Extend the clip area by one unit, so that the cursor is visible at the edges.
        painter.Skia.ClipRect(new SKRect(corner.X - 1, corner.Y - box.Height, corner.X + box.Width + 1, corner.Y));
        painter.Skia.Translate(corner.X - Label.Scroll.X, corner.Y + Label.Scroll.Y);
        if (_composed != "") Mark(SelectionStart, SelectionStart + _composed.Length, Label.Color, 1);
        else if (_cursor != _anchor) Mark(SelectionStart, SelectionEnd, SelectionColor, float.MaxValue);
        if (World.Screen.HasFocus && (_cursor == _anchor || _composed != "") && (Clock.RealTime - _movedAt) % (2 * BlinkSeconds) < BlinkSeconds)
            painter.Fill(new(top.X - 0.5f, -top.Y - height, 1, height), Label.Color);
        painter.Skia.Restore();

        void Mark(int start, int end, Color color, float tallest)
        {
            for (var line = 0; line < layout.LineCount; line++)
                if (layout.BoxOf(line, start, end) is { } marked)
                    painter.Fill(new(marked.Left, -marked.Bottom, marked.Width, MathF.Min(marked.Height, tallest)), color);
        }
    }

    /// <summary>Returns the scroll position that shows the cursor with as little empty space after the text as possible.</summary>
    private static Vector2 Follow(Vector2 scroll, Vector2 text, Vector2 cursorStart, Vector2 cursorEnd, Vector2 view)
    {
        var farthest = Vector2.Max(Vector2.Max(text, cursorEnd) - view, Vector2.Zero);
        return Vector2.Clamp(Vector2.Clamp(scroll, cursorEnd - view, cursorStart), Vector2.Zero, farthest);
    }

    private void EditAt(int index)
    {
        World.Keyboard.Focus(this);
        if (Highlight.IsAlive()) Highlight.Active = true;
        Move(index, selects: false);
    }

    private void Insert(string text)
    {
        text = text.ReplaceLineEndings("\n").Replace('\t', ' ');
        // Keeps the words of pasted lines apart. A copied line often ends with a line break.
        if (!Multiline) text = text.TrimEnd('\n').Replace('\n', ' ');
        text = string.Concat(text.Where(static letter => !char.IsControl(letter) || letter == '\n'));
        if (text != "") Replace(SelectionStart, SelectionEnd, text);
    }

    /// <summary>Deletes the selection, or the text between the cursor and the given index.</summary>
    private void Delete(int upTo)
    {
        var other = _cursor != _anchor ? _anchor : upTo;
        if (other != _cursor) Replace(Math.Min(_cursor, other), Math.Max(_cursor, other), "");
    }

    /// <summary>Cuts new text to what fits.</summary>
    private void Replace(int start, int end, string with)
    {
        var behind = _text.Length - end;
        var text = Letters.Rewrite(string.Concat(_text.AsSpan(0, start), with, _text.AsSpan(end)));
        if (Validator is { } validate)
        {
            if (validate(text) is not { } valid) return;
            text = valid;
        }
        if (Limit > 0 && with != "" && Measure(text) > Limit)
        {
            var rest = text[Math.Max(0, text.Length - behind)..];
            var fitting = 0;
            for (var room = Limit - Measure(rest); room > 0;)
            {
                var letter = Letters.LetterLength(text, fitting);
                room -= LimitsUnits ? letter : 1;
                if (room >= 0) fitting += letter;
            }
            if (fitting <= start) return;
            text = text[..fitting] + rest;
        }
        var isNew = text != _text;
        _text = text;
        _cursor = _anchor = Snap(text.Length - behind);
        Show();
        if (isNew) OnChanged.Invoke(text);
    }

    private int Measure(string text) => LimitsUnits ? text.Length : Letters.CountLetters(text);

    private void Move(int to, bool selects)
    {
        _cursor = to;
        if (!selects) _anchor = to;
        _movedAt = Clock.RealTime;
    }

    /// <summary>Moving up from the first line goes to the start of the text, moving down from the last line to its end.</summary>
    private void MoveLine(int by, bool selects)
    {
        var layout = Label.Layout;
        var (top, height) = layout.CaretAt(_cursor);
        var line = layout.LineOf(_cursor).Line + by;
        var to = line < 0 ? 0 : line == layout.LineCount ? _text.Length : layout.IndexAt(top + new Vector2(0, height * (by + 0.5f)));
        Move(Snap(to), selects);
    }

    private void Copy()
    {
        if (Selected != "") World.Service<Clipboard>().Text = Selected;
    }

    /// <summary>Shows text that is being composed at the cursor, in place of the selection.</summary>
    private void Show()
    {
        _movedAt = Clock.RealTime;
        Label.Text = _composed == "" ? _text : $"{_text.AsSpan(0, SelectionStart)}{_composed}{_text.AsSpan(SelectionEnd)}";
        if (Placeholder.IsAlive()) Placeholder.Object.Active = Label.Text == "";
    }

    private int IndexAt(Vector2 screenPoint) => Label.ToLayout(screenPoint) is { } point ? Snap(Label.Layout.IndexAt(point)) : _cursor;

    private int After(int index) => index >= _text.Length ? _text.Length : index + Letters.LetterLength(_text, index);

    private int Before(int index) => index == 0 ? 0 : Snap(index - 1);

    /// <summary>Returns the last index up to the given one that lies between two grapheme clusters.</summary>
    private int Snap(int index)
    {
        var position = 0;
        while (position < _text.Length && After(position) <= index) position = After(position);
        return position;
    }
}
