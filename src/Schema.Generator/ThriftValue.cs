namespace Vantorial.Schema.Generator;

/// <summary>A literal (text without quotes), or the items of a list or map.</summary>
internal sealed class ThriftValue(string text)
{
    public string Text { get; } = text;
    public List<ThriftValue>? Items { get; set; }
    public List<(ThriftValue Key, ThriftValue Value)>? Entries { get; set; }
}
