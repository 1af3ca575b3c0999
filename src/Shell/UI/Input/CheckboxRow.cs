namespace QV;

public sealed class CheckboxRow
{
    public bool IsChecked { get; set; }
    public string Title { get; set; } = "";
    public string Subtitle { get; set; } = "";
}
