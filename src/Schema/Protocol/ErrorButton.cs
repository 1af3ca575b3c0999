namespace QV.Protocol;

public partial class ErrorButton
{
    /// <summary>The action for the button, set by the code that shows the popup.</summary>
    public Action<object?>? ActionCallback { get; set; }
}
