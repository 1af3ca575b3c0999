namespace QV;

public sealed partial class BattleController
{
    /// <summary>The player wants to see the end: waits that allow it end at once, for the rest of the battle.</summary>
    public bool IsSkippingToEnd { get; private set; }

    public void SkipToEnd() => IsSkippingToEnd = true;
}
