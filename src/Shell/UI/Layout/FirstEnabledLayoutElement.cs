namespace QV;

/// <summary>Wants what the first of its elements wants that is shown; with none shown, no room at all.</summary>
public sealed class FirstEnabledLayoutElement : FirstEnabledLayout
{
    public override int LayoutPriority => int.MaxValue;
}
