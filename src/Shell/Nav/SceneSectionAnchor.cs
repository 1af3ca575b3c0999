using Vantorial.Engine;

namespace QV;

/// <summary>A named place in a screen where configured templates add their content.</summary>
public sealed class SceneSectionAnchor : Component
{
    private SceneObject? _last;
    private string? _sectionName;

    [Set] public string SectionName { get => _sectionName ?? Name; set => _sectionName = value; }

    /// <summary>The first object of the section. By default the first child.</summary>
    [Set] public SceneObject? IndexChild { get; set; }

    /// <summary>The object that was added last.</summary>
    public SceneObject Last { get => _last.Live() ?? Index; set => _last = value; }

    private SceneObject Index
    {
        get
        {
            if (!IndexChild.IsAlive())
                IndexChild = Object.Children.FirstOrDefault(static child => child.IsAlive()) ?? new SceneObject($"{Name}-IndexChild", Object);
            return IndexChild;
        }
    }

    /// <param name="worldPositionStays">Whether to keep the world position instead of the local one.</param>
    /// <param name="after">Whether to add it after everything added before, instead of first.</param>
    public void AddChild(Transform tx, bool worldPositionStays, bool after)
    {
        tx.SetSibling((after ? Last : Index).Transform, worldPositionStays, after: true);
        if (after) Last = tx.Object;
    }
}
