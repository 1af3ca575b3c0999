namespace QV.Config;

public partial class Gate2
{
    /// <summary>The condition that is set.</summary>
    internal object? Member => _choice;
}
