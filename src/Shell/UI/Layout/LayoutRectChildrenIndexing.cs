using Vantorial.Engine;

namespace QV;

/// <summary>Sets the drawing order of the places on a map: whether the first or the last one is on top.</summary>
public sealed class LayoutRectChildrenIndexing : Component
{
    public enum SiblingIndexOrdering { Ascending, Descending }

    [Set(Name = "siblingIndexOrdering")] public SiblingIndexOrdering Ordering { get; set; }
}
