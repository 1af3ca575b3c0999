namespace Vantorial.Engine;

/// <summary>Sets the opacity and the interactivity of its object and all descendants.</summary>
public sealed class Group : DrawingScope
{
    private float _opacity = 1;
    private bool _ignoresParents;

    /// <summary>
    /// From 0 to 1. On pages, a translucent tree is blended as a single image. At 0 it is not drawn, but still takes part in
    /// layout and hit testing.
    /// </summary>
    [Set] public float Opacity { get => _opacity; set => _opacity = Math.Clamp(value, 0, 1); }

    /// <summary>If false, the pointer ignores everything in the group.</summary>
    [Set] public bool BlocksTouches { get; set; } = true;

    /// <summary>If false, objects in the group can be hit but don't react.</summary>
    [Set] public bool Interactable { get; set; } = true;

    /// <summary>Whether the settings of parent groups are ignored.</summary>
    [Set]
    public bool IgnoresParents
    {
        get => _ignoresParents;
        set
        {
            if (IsRunning && value != _ignoresParents) World.Renderer.IndependentGroups += value ? 1 : -1;
            _ignoresParents = value;
        }
    }

    /// <summary>Returns the product of all opacities from the root to that object.</summary>
    public static float OpacityOf(SceneObject sceneObject)
    {
        var opacity = 1f;
        for (var current = sceneObject; current is not null; current = current.Parent)
        {
            if (Of(current) is not { } group) continue;
            opacity *= group._opacity;
            if (group.IgnoresParents) break;
        }
        return opacity;
    }

    public static bool TakesTouches(SceneObject sceneObject)
    {
        for (var current = sceneObject; current is not null; current = current.Parent)
        {
            if (Of(current) is not { } group) continue;
            if (!group.BlocksTouches) return false;
            if (group.IgnoresParents) break;
        }
        return true;
    }

    public static bool IsInteractable(SceneObject sceneObject)
    {
        for (var current = sceneObject; current is not null; current = current.Parent)
        {
            if (Of(current) is not { } group) continue;
            if (!group.Interactable) return false;
            if (group.IgnoresParents) break;
        }
        return true;
    }

    protected override void OnEnabled()
    {
        if (_ignoresParents) World.Renderer.IndependentGroups++;
    }

    protected override void OnDisabled()
    {
        if (_ignoresParents) World.Renderer.IndependentGroups--;
    }

    private static Group? Of(SceneObject sceneObject) => sceneObject.Get<Group>() is { IsRunning: true } group ? group : null;
}
