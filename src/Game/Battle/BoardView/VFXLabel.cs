using Vantorial.Engine;

namespace QV;

/// <summary>A text of an effect with placeholders, such as "{gemcount}".</summary>
public sealed class VFXLabel : Component
{
    private string? _formatString;
    private Label? _label;

    /// <summary>The label; by default that of the same object.</summary>
    [Set]
    public Label? Label
    {
        get => _label;
        set => _label = value;
    }

    public string FormatString => _formatString ?? "";

    /// <summary>Stores the label's text as the format, and clears the label.</summary>
    public void Init()
    {
        if (_formatString is not null) return;
        if (!_label.IsAlive()) _label = Get<Label>();
        if (_label.Live() is not { } label) return;
        _formatString = label.Text;
        label.Text = "";
    }

    public void Format(IReadOnlyDictionary<string, string> keyValuePairs)
    {
        Init();
        if (_label.Live() is { } label) label.Text = FormatString.Inject(keyValuePairs);
    }

    protected override void OnCreated() => Init();
}
