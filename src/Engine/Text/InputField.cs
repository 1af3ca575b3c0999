using System.Numerics;

namespace Vantorial.Engine;

public enum EditEnd { Enter, Escape, FocusLost }

/// <summary>
/// A text that the player edits, letter by letter as a person sees letters: an emoji of seven code points goes with
/// one press of the key. The text stands in a label below it.
/// </summary>
public class InputField : Drawable, IKeyHandler, IPointerDown, IDrag, IUpdate
{
    private const double BlinkSeconds = 0.55;

    private string _text = "";
    private string _composed = "";
    private int _cursor, _anchor;
    private double _movedAt;

    [Set] public required Label Label { get; set; }

    /// <summary>Shown while there is no text.</summary>
    [Set] public Label? Placeholder { get; set; }

    /// <summary>In letters, as a person counts them; 0 for none.</summary>
    [Set] public int Limit { get; set; }

    [Set] public bool Multiline { get; set; }
    [Set] public Color SelectionColor { get; set; } = new(1, 0.76f, 0.24f, 0.45f);
    [Set] public EventList<string> OnChanged { get; set; } = new();
    [Set] public EventList<EditEnd> OnEnded { get; set; } = new();

    /// <summary>Says what becomes of the whole text after a change; null refuses the change.</summary>
    public Func<string, string?>? Validator { get; set; }

    public bool IsEditing => World.Keyboard.Focused == this;

    public string Text
    {
        get => _text;
        set
        {
            var text = World.Service<TextHooks>().Rewrite(value ?? "");
            if (text == _text) return;
            _text = text;
            _cursor = _anchor = text.Length;
            Show();
        }
    }

    /// <summary>UTF-16 units from the start; never inside a letter.</summary>
    public int Cursor => _cursor;

    public string Selected => _text[Math.Min(_cursor, _anchor)..Math.Max(_cursor, _anchor)];

    public int LetterCount => CountLetters(_text);

    public override Box Bounds => Rect.Box;

    public void Edit() => World.Keyboard.Focus(this);

    public void EndEditing(EditEnd why = EditEnd.FocusLost)
    {
        if (!IsEditing) return;
        _endsWith = why;
        World.Keyboard.Focus(null);
    }

    private EditEnd _endsWith = EditEnd.FocusLost;

    public void OnFocusLost()
    {
        var why = _endsWith;
        _endsWith = EditEnd.FocusLost;
        _composed = "";
        _anchor = _cursor;
        Show();
        OnEnded.Invoke(why);
    }

    public void OnText(string text)
    {
        _composed = "";
        Insert(text);
    }

    public void OnTextComposed(string text, int cursor)
    {
        _composed = text;
        Show();
    }

    public void OnKey(InputEvent.KeyPressed key)
    {
        switch (key.Key)
        {
            case Key.Enter when Multiline && !key.Control: Insert("\n"); break;
            case Key.Enter: EndEditing(EditEnd.Enter); break;
            case Key.Escape: EndEditing(EditEnd.Escape); break;
            case Key.Backspace: Delete(Before(_cursor)); break;
            case Key.Delete: Delete(After(_cursor)); break;
            case Key.Left: Move(_cursor != _anchor && !key.Shift ? Math.Min(_cursor, _anchor) : Before(_cursor), key.Shift); break;
            case Key.Right: Move(_cursor != _anchor && !key.Shift ? Math.Max(_cursor, _anchor) : After(_cursor), key.Shift); break;
            case Key.Up: MoveLine(-1, key.Shift); break;
            case Key.Down: MoveLine(1, key.Shift); break;
            case Key.Home: Move(0, key.Shift); break;
            case Key.End: Move(_text.Length, key.Shift); break;
            case Key.A when key.Control:
                _anchor = 0;
                Move(_text.Length, selects: true);
                break;
            case Key.C when key.Control: Copy(); break;
            case Key.X when key.Control:
                if (Selected == "") break;
                Copy();
                Delete(_cursor);
                break;
            case Key.V when key.Control: Insert(World.Service<Clipboard>().Text); break;
        }
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        Edit();
        Move(IndexAt(pointer.Position), selects: false);
    }

    public void OnDrag(PointerEvent pointer) => Move(IndexAt(pointer.Position), selects: true);

    public void Update()
    {
        if (Placeholder.IsAlive()) Placeholder.Object.Active = _text == "" && _composed == "";
    }

    protected override void OnCreated()
    {
        // What a player writes is never markup.
        Label.Rich = false;
        Label.Text = "";
    }

    protected internal override void Draw(Painter painter)
    {
        if (!IsEditing) return;
        var at = Label.Transform.ToSpaceOf(Transform, new(Label.Origin, 0));
        var (start, end) = (Math.Min(_cursor, _anchor), Math.Max(_cursor, _anchor));
        for (var i = start; i < end;)
        {
            var next = After(i);
            var (top, height) = Label.Layout.CaretAt(i);
            var right = Label.Layout.CaretAt(next).Top;
            if (right.Y == top.Y) painter.Fill(new(at.X + top.X, at.Y - top.Y - height, right.X - top.X, height), SelectionColor);
            i = next;
        }
        if (start != end || (Clock.RealTime - _movedAt) % (2 * BlinkSeconds) > BlinkSeconds) return;
        var (caret, tall) = Label.Layout.CaretAt(_cursor + _composed.Length);
        painter.Fill(new(at.X + caret.X - 0.5f, at.Y - caret.Y - tall, 1, tall), Label.Color);
    }

    /// <summary>A text that would be too long changes nothing, not even what is selected.</summary>
    private void Insert(string text)
    {
        text = World.Service<TextHooks>().Rewrite(string.Concat(text.Where(c => !char.IsControl(c) || (Multiline && c == '\n'))));
        if (text == "") return;
        var (start, end) = (Math.Min(_cursor, _anchor), Math.Max(_cursor, _anchor));
        Change(string.Concat(_text.AsSpan(0, start), text, _text.AsSpan(end)), start + text.Length);
    }

    /// <summary>Removes the selection, or else what lies between the cursor and that place.</summary>
    private void Delete(int upTo)
    {
        var other = _cursor != _anchor ? _anchor : upTo;
        var (start, end) = (Math.Min(_cursor, other), Math.Max(_cursor, other));
        if (start != end) Change(_text.Remove(start, end - start), start);
    }

    private void Change(string text, int cursor)
    {
        if (Limit > 0 && text.Length > _text.Length && CountLetters(text) > Math.Max(Limit, LetterCount)) return;
        if (Limit > 0 && CountLetters(text) > Limit && text.Length >= _text.Length) return;
        if (Validator is { } validate)
        {
            if (validate(text) is not { } valid) return;
            if (valid != text) (text, cursor) = (valid, Math.Min(cursor, valid.Length));
        }
        if (text == _text) return;
        _text = text;
        _cursor = _anchor = cursor;
        Show();
        OnChanged.Invoke(text);
    }

    private void Move(int to, bool selects)
    {
        _cursor = Math.Clamp(to, 0, _text.Length);
        if (!selects) _anchor = _cursor;
        _movedAt = Clock.RealTime;
    }

    private void MoveLine(int by, bool selects)
    {
        var (top, height) = Label.Layout.CaretAt(_cursor);
        Move(Label.Layout.IndexAt(top + new Vector2(0, height * (by + 0.5f))), selects);
    }

    private void Copy()
    {
        if (Selected != "") World.Service<Clipboard>().Text = Selected;
    }

    private void Show()
    {
        _movedAt = IsCreated ? Clock.RealTime : 0;
        Label.Text = _text.Insert(_cursor, _composed);
    }

    private int IndexAt(Vector2 screenPoint)
    {
        if (World.Pointer.ToLocal(Label.Transform, screenPoint) is not { } local) return _cursor;
        var index = Label.Layout.IndexAt(new(local.X - Label.Origin.X, Label.Origin.Y - local.Y));
        // Between two letters, never within one.
        var at = 0;
        while (After(at) <= index && at < _text.Length) at = After(at);
        return at;
    }

    private int CountLetters(string text)
    {
        var (count, letters) = (0, World.Service<TextHooks>());
        for (var at = 0; at < text.Length; at += letters.LetterLength(text, at)) count++;
        return count;
    }

    private int After(int index) => index >= _text.Length ? _text.Length : index + World.Service<TextHooks>().LetterLength(_text, index);

    private int Before(int index)
    {
        var at = 0;
        while (After(at) < index) at = After(at);
        return index == 0 ? 0 : at;
    }
}
