using Vantorial.Engine;

namespace QV;

/// <summary>Has the size of the first active element. Its layout priority can be low, so that other elements on the rectangle override it.</summary>
public sealed class FirstEnabledLayoutGroup : FirstEnabledLayout
{
    [Set(Name = "layoutPriority")] public int Priority { get; set; }

    public override int LayoutPriority => Priority;
}
