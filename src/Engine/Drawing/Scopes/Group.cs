namespace Vantorial.Engine;

/// <summary>Speaks for its object and everything below it: how opaque it is, and what the pointer may do there.</summary>
public sealed class Group : DrawingScope
{
    private float _opacity = 1;
    private bool _ignoresParents;

    /// <summary>From 0 to 1. At 0 the tree is not painted, but laid out and hit like any other.</summary>
    [Set] public float Opacity { get => _opacity; set => _opacity = Math.Clamp(value, 0, 1); }

    /// <summary>Off: the pointer goes through everything in here.</summary>
    [Set] public bool BlocksTouches { get; set; } = true;

    /// <summary>Off: what is in here can be hit, but does not react.</summary>
    [Set] public bool Interactable { get; set; } = true;

    /// <summary>Groups above this one don't count in here.</summary>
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

    /// <summary>All opacities from the top of the tree down to that object, multiplied.</summary>
    public static float OpacityOf(SceneObject it)
    {
        var opacity = 1f;
        for (var at = it; at is not null; at = at.Parent)
        {
            if (Of(at) is not { } group) continue;
            opacity *= group._opacity;
            if (group.IgnoresParents) break;
        }
        return opacity;
    }

    public static bool TakesTouches(SceneObject it)
    {
        for (var at = it; at is not null; at = at.Parent)
        {
            if (Of(at) is not { } group) continue;
            if (!group.BlocksTouches) return false;
            if (group.IgnoresParents) break;
        }
        return true;
    }

    public static bool IsInteractable(SceneObject it)
    {
        for (var at = it; at is not null; at = at.Parent)
        {
            if (Of(at) is not { } group) continue;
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

    private static Group? Of(SceneObject it) => it.Get<Group>() is { IsRunning: true } group ? group : null;
}
