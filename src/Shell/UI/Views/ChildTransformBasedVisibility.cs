using Vantorial.Engine;

namespace QV;

/// <summary>Hides the header and the dividers of a list while it has no other child with a height.</summary>
public sealed class ChildTransformBasedVisibility : Component, IUpdate
{
    private bool _isHidden;

    [Set] public List<SceneObject> ElementsToHide { get; set; } = [];

    public void Update()
    {
        if (HasContent() != _isHidden) return;
        _isHidden = !_isHidden;
        foreach (var element in ElementsToHide)
            if (element.IsAlive()) element.Active = !_isHidden;
    }

    private bool HasContent()
    {
        var children = Object.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i].Transform is LayoutRect { Height: > 0 } && !ElementsToHide.Contains(children[i])) return true;
        return false;
    }
}
