using Vantorial.Engine;

namespace QV;

/// <summary>A field that shows the selected one of several texts. A tap opens the list of all.</summary>
public sealed class Dropdown : Component
{
    private List<string> _options = [];
    private DropdownList? _list;

    [Set] public required Label Label { get; set; }

    /// <summary>Called with the index of the option that the player has chosen.</summary>
    [Set] public EventList<int> OnChanged { get; set; } = new();

    /// <summary>Setting it selects the first option.</summary>
    public List<string> Options
    {
        get => _options;
        set
        {
            _options = value;
            Value = 0;
        }
    }

    /// <summary>The index of the selected option. An invalid index selects the first one.</summary>
    public int Value
    {
        get;
        set
        {
            field = value >= 0 && value < _options.Count ? value : 0;
            Label.Text = Text;
        }
    }

    /// <summary>The selected option, or an empty text if there is none.</summary>
    public string Text => Value < _options.Count ? _options[Value] : "";

    /// <summary>Selects the option with this text or, if there is none, the last one that contains it.</summary>
    public void SelectMatching(string text)
    {
        if (text == "") return;
        var index = _options.IndexOf(text);
        if (index < 0) index = _options.FindLastIndex(option => option.Contains(text, StringComparison.OrdinalIgnoreCase));
        if (index >= 0) Value = index;
    }

    public void Open()
    {
        if (_options.Count == 0 || _list.IsAlive()) return;
        _list = Object.GetAbove<Canvas>()!.Object.Make("ui/dropdownList").Need<DropdownList>();
        _list.Open(this);
    }

    public void Choose(int option)
    {
        Value = option;
        OnChanged.Invoke(option);
    }

    protected override void OnDisabled() => _list.Live()?.Close();
}
