using Vantorial.Engine;

namespace QV;

/// <summary>The look of a button with two states. Its text is a format from the scene: "{label} sorted".</summary>
public sealed class HighlightToggleButton : Component
{
    public enum ButtonState { Regular, Highlighted }

    private List<Label> _texts = [];
    private string _textFormat = "{0}";
    private ButtonState _buttonState;

    [Set] public SceneObject? RegularBackground { get; set; }
    [Set] public SceneObject? HighlightedBackground { get; set; }

    public void SetLabel(string labelString)
    {
        string text;
        try { text = Util.Format(_textFormat, labelString); }
        catch (FormatException error)
        {
            World.Log.Error($"HighlightToggleButton label error with format '{_textFormat}': {error.Message}");
            return;
        }
        foreach (var label in _texts)
            if (label.IsAlive()) label.Text = text;
    }

    public void SetButtonState(ButtonState newState)
    {
        if (newState == _buttonState) return;
        _buttonState = newState;
        Show();
    }

    protected override void OnCreated()
    {
        _texts = Object.GetAllBelow<Label>(inactiveToo: true);
        foreach (var label in _texts) _textFormat = label.Text.Replace("{label", "{0");
        Show();
    }

    private void Show()
    {
        if (RegularBackground.IsAlive()) RegularBackground.Active = _buttonState == ButtonState.Regular;
        if (HighlightedBackground.IsAlive()) HighlightedBackground.Active = _buttonState == ButtonState.Highlighted;
    }
}
