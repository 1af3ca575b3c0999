namespace QV.Config;

public sealed partial class LocalizedString
{
    public string? Key { get; set; }
    public string? Value { get; set; }
}
