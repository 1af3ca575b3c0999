using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>The rows of one kind in the inbox.</summary>
internal abstract class InboxRows
{
    public abstract int Count { get; }

    /// <summary>Requests the assets of the rows that are needed now. The list still shows the former ones.</summary>
    public virtual void Request(AssetLoader loader) { }

    /// <summary>Reads the profile again. Called while no row is shown, when the requested assets are loaded.</summary>
    public abstract void Refresh(AssetLoader loader);

    public abstract Vector2 SizeOf(int index);
    public abstract SceneObject Make(int index);

    /// <summary>Takes back a row that has scrolled out of view.</summary>
    public abstract void Recycle(SceneObject row);

    /// <summary>Called when the screen closes.</summary>
    public virtual void Destroy() { }
}
