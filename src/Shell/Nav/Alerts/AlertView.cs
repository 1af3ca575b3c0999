using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The panel of a message box: a title, a text that scrolls if it is long, and a row of buttons. Its height fits the
/// content.
/// </summary>
public sealed class AlertView : Component
{
    private const float AnimateDuration = 0.25f;

    /// <summary>The maximum width of a text line, in units.</summary>
    private const float MaxLineWidth = 236;

    private readonly List<DarkenButton> _buttons = [];
    private DarkenButton? _mainButton;

    [Set] public required Group Group { get; init; }
    [Set] public required Label HeaderText { get; init; }
    [Set] public required Label BodyText { get; init; }

    /// <summary>The viewport of the scrolling text.</summary>
    [Set] public required ScrollView BodySection { get; init; }

    [Set] public required LayoutElement BodyRoom { get; init; }

    /// <summary>A fade over the last lines, shown while there is more text below.</summary>
    [Set] public required Image BodyFade { get; init; }

    /// <summary>The maximum height of the text. Longer texts scroll.</summary>
    [Set] public float MaxBodyHeight { get; init; } = 292;

    [Set] public required HorizontalGroup ButtonGroup { get; init; }

    /// <summary>The template of the buttons.</summary>
    [Set] public required DarkenButton LitButton { get; init; }

    [Set] public required DarkenButton DimButton { get; init; }

    /// <summary>Buttons that don't fit are omitted.</summary>
    [Set] public int MaxButtons { get; init; } = 2;

    /// <summary>A decorative figure on the upper edge.</summary>
    [Set] public PeekingFigure? PeekingFigure { get; init; }

    /// <summary>From right to left.</summary>
    public IReadOnlyList<DarkenButton> Buttons => _buttons;

    public void SetTexts(string? header, string? body)
    {
        HeaderText.Text = header ?? "";
        BodyText.Text = body ?? "";
    }

    public void SetButtons(IReadOnlyList<AlertViewButtonInfo> buttons, bool stretchSingle = false)
    {
        foreach (var old in _buttons) old.Object.Destroy();
        _buttons.Clear();
        foreach (var button in buttons.Take(MaxButtons)) _buttons.Add(Make(button));
        var hasDefault = buttons.Any(static button => button.IsDefault);
        _mainButton = _buttons.Zip(buttons).Where(pair => hasDefault ? pair.Second.IsDefault : !pair.Second.DimButton).ToList() is [var (main, _)]
            ? main : null;
        if (stretchSingle && _buttons is [var single]) single.Rect.SetSize(Axis.Horizontal, ButtonGroup.Rect.Width);
    }

    /// <summary>Presses the default button, or the only one that isn't dim. Between several of them, the player has to choose.</summary>
    public void PressMainButton() => _mainButton.Live()?.SimulateClick(trackAnalytics: true);

    /// <summary>Fits the panel to the text and scrolls to the top.</summary>
    public void Arrange()
    {
        World.Layout.Rebuild(Rect);
        var height = BodyText.GetPreferredSize(MaxLineWidth).Y;
        BodyText.Rect.SetSize(Axis.Vertical, height);
        BodyText.Rect.SetSize(Axis.Horizontal, EvenLines.WidthOf(BodyText, MaxLineWidth));
        BodyRoom.PreferredHeight = BodyRoom.MinHeight = MathF.Min(height, MaxBodyHeight);
        BodySection.Vertical = BodyFade.Object.Active = height > MaxBodyHeight;
        World.Layout.Rebuild(Rect);
        BodySection.VerticalNormalizedPosition = 1;
    }

    public IEnumerator Appear()
    {
        var size = Transform.ScaleTo(1, AnimateDuration, Ease.BackOut, unscaled: true);
        var opacity = Group.FadeTo(1, AnimateDuration, Ease.BackOut, unscaled: true);
        if (PeekingFigure.IsAlive()) PeekingFigure.Appear();
        yield return size;
        yield return opacity;
    }

    public IEnumerator Disappear()
    {
        if (PeekingFigure.IsAlive()) PeekingFigure.HideBehindEdge();
        var size = Transform.ScaleTo(0, AnimateDuration, Ease.In, unscaled: true);
        var opacity = Group.FadeTo(0, AnimateDuration, Ease.In, unscaled: true);
        yield return size;
        yield return opacity;
    }

    protected override void OnCreated()
    {
        BodySection.PositionChanged += at => BodyFade.Color = BodyFade.Color.WithAlpha(Math.Clamp(at.Y * 8, 0, 1));
        Transform.LocalScale = Vector3.Zero;
        Group.Opacity = 0;
        LitButton.Object.Active = DimButton.Object.Active = false;
    }

    private DarkenButton Make(AlertViewButtonInfo button)
    {
        var copy = (button.DimButton ? DimButton : LitButton).Object.Copy(ButtonGroup.Object);
        copy.Name = button.DimButton ? "DimButton" : "LitButton";
        copy.SiblingIndex = 0;
        copy.Active = true;
        var label = copy.NeedBelow<Label>();
        label.Text = (button.UpperCase ? button.ButtonText?.ToCapitals() : button.ButtonText) ?? "";
        if (button.ButtonTextColor is { } color) label.Color = color;
        var created = copy.Need<DarkenButton>();
        created.Disabled = button.OnClickAction is null;
        created.Setup(button.OnClickAction, button.Param);
        return created;
    }
}
