namespace QV.Config;

public partial class Gate2
{
    /// <summary>The one condition that it holds.</summary>
    internal object? Member => _choice;
}
