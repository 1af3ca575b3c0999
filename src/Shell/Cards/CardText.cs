using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label of a card. Its template names the values: "PWR {power:N0}".</summary>
public sealed class CardText
{
    private readonly Label _label;
    private readonly string[] _names;
    private readonly Config.LocalizedString _template;
    private readonly object?[] _values;
    private readonly Color _color;
    private string? _translated;
    private string _format = "", _english = "";

    /// <param name="names">The names of the values, by index.</param>
    public CardText(Label label, params string[] names)
    {
        (_label, _names, _values) = (label, names, new object?[names.Length]);
        _color = label.Color;
        _template = Config.LocalizedString.CreateString(label.SceneText);
    }

    /// <param name="valueOf">Called only for the values that the text names.</param>
    public void Show(Func<int, object?> valueOf)
    {
        var text = $"{_template}";
        if (text != _translated) (_translated, _format, _english) = (text, NamedFormat.Number(text, _names), NamedFormat.Number(_template.Value!, _names));
        for (var i = 0; i < _names.Length; i++) _values[i] = Contains(_format, i) || Contains(_english, i) ? valueOf(i) : null;
        _label.Text = WordedText.Fill(_format, _english, _values);
    }

    public void Show(params object?[] values) => Show(index => values[index]);

    /// <summary>Multiplies the colour that the label has in its template.</summary>
    public void Tint(Color color) => DarkenButton.Recolor(_label, _color * color);

    private static bool Contains(string format, int index) =>
        format.Contains($"{{{index}}}", StringComparison.Ordinal) || format.Contains($"{{{index}:", StringComparison.Ordinal)
            || format.Contains($"{{{index},", StringComparison.Ordinal);
}
