using Vantorial.Engine;

namespace QV;

/// <summary>
/// Does the same with a lower layout priority, so that other elements on the rectangle can override it.
/// </summary>
public sealed class FirstEnabledLayoutGroup : FirstEnabledLayout
{
    [Set(Name = "layoutPriority")] public int Priority { get; set; }

    public override int LayoutPriority => Priority;
}
