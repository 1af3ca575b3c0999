using Vantorial.Engine;

namespace QV;

/// <summary>Lets animation clips and events show and hide objects. Hides them when the component itself is disabled.</summary>
public sealed class ScriptEnable : Component
{
    [Set] public SceneObject[] Objects { get; set; } = [];

    public void Enable() => Show(true);
    public void Disable() => Show(false);

    protected override void OnDisabled() => Show(false);

    private void Show(bool shown)
    {
        foreach (var target in Objects)
            if (target.IsAlive()) target.Active = shown;
    }
}
