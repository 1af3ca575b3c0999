using Vantorial.Engine;

namespace QV;

/// <summary>On what a lesson shows on one screen: a pointer, a highlight, a few words.</summary>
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
