using Vantorial.Engine;

namespace QV;

/// <summary>Hides the head and the rules of a list while there is nothing in it: no other child that has a height.</summary>
public sealed class ChildTransformBasedVisibility : Component, IUpdate
{
    private bool _isHidden;

    [Set] public List<SceneObject> ElementsToHide { get; set; } = [];

    public void Update()
    {
        if (HasContent() != _isHidden) return;
        _isHidden = !_isHidden;
        foreach (var it in ElementsToHide)
            if (it.IsAlive()) it.Active = !_isHidden;
    }

    private bool HasContent()
    {
        var children = Object.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i].Transform is LayoutRect { Height: > 0 } && !ElementsToHide.Contains(children[i])) return true;
        return false;
    }
}
