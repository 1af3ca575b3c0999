using Vantorial.Engine;

namespace QV;

/// <summary>The same, but others on the rectangle may outrank it.</summary>
public sealed class FirstEnabledLayoutGroup : FirstEnabledLayout
{
    [Set(Name = "layoutPriority")] public int Priority { get; set; }

    public override int LayoutPriority => Priority;
}
