using Vantorial.Engine;

namespace QV;

/// <summary>On a map: which of its places is painted over the others, the last or the first.</summary>
public sealed class LayoutRectChildrenIndexing : Component
{
    public enum SiblingIndexOrdering { Ascending, Descending }

    [Set(Name = "siblingIndexOrdering")] public SiblingIndexOrdering Ordering { get; set; }
}
