namespace QV;

/// <summary>Requests the size of its first visible element, or no space if all are hidden.</summary>
public sealed class FirstEnabledLayoutElement : FirstEnabledLayout
{
    public override int LayoutPriority => int.MaxValue;
}
