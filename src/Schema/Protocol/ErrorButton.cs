namespace QV.Protocol;

public partial class ErrorButton
{
    /// <summary>What pressing does, set by whoever shows the popup.</summary>
    public Action<object?>? ActionCallback { get; set; }
}
