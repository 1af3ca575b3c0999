using Vantorial.Engine;

namespace QV;

/// <summary>A text of an effect with placeholders, such as "{gemcount}".</summary>
public sealed class VFXLabel : Component
{
    private string? _formatString;

    /// <summary>The label; by default that of the same object.</summary>
    [Set] public Label? Label { get; set; }

    public string FormatString => _formatString ?? "";

    /// <summary>Stores the label's text as the format, and clears the label.</summary>
    public void Init()
    {
        if (_formatString is not null) return;
        if (!Label.IsAlive()) Label = Get<Label>();
        if (Label.Live() is not { } label) return;
        _formatString = label.Text;
        label.Text = "";
    }

    public void Format(IReadOnlyDictionary<string, string> keyValuePairs)
    {
        Init();
        if (Label.Live() is { } label) label.Text = FormatString.Inject(keyValuePairs);
    }

    protected override void OnCreated() => Init();
}
