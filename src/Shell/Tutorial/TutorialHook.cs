using Vantorial.Engine;

namespace QV;

/// <summary>Marks an object that a tutorial adds to a screen: a pointer, a highlight or a text.</summary>
public sealed class TutorialHook : Component
{
    [Set(Name = "scene")] public Scene Place { get; set; }
    [Set] public string TutorialId { get; set; } = "";

    public void Activate(Scene scene)
    {
        if (scene == Place) Object.Active = true;
    }

    protected override void OnCreated() => Object.Active = false;
}
