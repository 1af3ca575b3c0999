using Vantorial.Engine;

namespace QV;

/// <summary>Shows the picture beside it for as long as another drawable is shown.</summary>
public sealed class ShownWith : Component, ILateUpdate
{
    private Drawable _own = null!;

    [Set] public required Drawable Other { get; init; }

    public void LateUpdate() => _own.Visible = Other is { Enabled: true, Object.ActiveInTree: true };

    protected override void OnCreated()
    {
        _own = Object.Need<Drawable>();
        _own.Visible = false;
    }
}
