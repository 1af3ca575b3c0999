using Vantorial.Engine;

namespace QV;

/// <summary>
/// A named place of a screen, such as "MainMenu.scrollview", into which templates of the configuration put things. They
/// follow each other behind its first child.
/// </summary>
public sealed class SceneSectionAnchor : Component
{
    private SceneObject? _indexChild, _last;

    /// <summary>By default, the object's name.</summary>
    [Set] public string SectionName { get => string.IsNullOrWhiteSpace(field) ? Name : field; set; } = "";

    /// <summary>Opens the section and stays in front of everything in it.</summary>
    public SceneObject IndexChild => _indexChild.Live() ?? (_indexChild = Object.Children.FirstOrDefault(child => child.IsAlive()) ?? new SceneObject($"{Name}-IndexChild", Object));

    /// <summary>What was put at the end most recently.</summary>
    public SceneObject Last { get => _last.Live() ?? IndexChild; set => _last = value; }

    /// <param name="after">At the end of the section, not at its beginning.</param>
    public void AddChild(SceneObject it, bool worldPositionStays, bool after)
    {
        it.Transform.SetSibling((after ? Last : IndexChild).Transform, worldPositionStays, after: true);
        if (after) Last = it;
    }

    protected override void OnEnabled() => _ = IndexChild;
}
