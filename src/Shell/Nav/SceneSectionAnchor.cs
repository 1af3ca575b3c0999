using Vantorial.Engine;

namespace QV;

/// <summary>A named place of a screen into which templates of the configuration put their parts.</summary>
public sealed class SceneSectionAnchor : Component
{
    private SceneObject? _last;
    private string? _sectionName;

    [Set] public string SectionName { get => _sectionName ?? Name; set => _sectionName = value; }

    /// <summary>What the section begins with; its first child, if the screen doesn't say.</summary>
    [Set] public SceneObject? IndexChild { get; set; }

    /// <summary>What was added last.</summary>
    public SceneObject Last { get => _last.Live() ?? Index; set => _last = value; }

    private SceneObject Index
    {
        get
        {
            if (!IndexChild.IsAlive()) IndexChild = Object.Children.FirstOrDefault(static child => child.IsAlive()) ?? new SceneObject($"{Name}-IndexChild", Object);
            return IndexChild;
        }
    }

    /// <param name="worldPositionStays">Or its place below the new parent is the same as below the former one.</param>
    /// <param name="after">Behind all that was added before; otherwise first of all.</param>
    public void AddChild(Transform tx, bool worldPositionStays, bool after)
    {
        tx.SetSibling((after ? Last : Index).Transform, worldPositionStays, after: true);
        if (after) Last = tx.Object;
    }
}
