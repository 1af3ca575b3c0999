using Vantorial.Engine;

namespace QV;

/// <summary>The touchable items of each canvas. Whoever asks gets them in the order in which they are painted now.</summary>
public sealed class InteractiveItemRegistry
{
    private static readonly Comparison<InteractiveItem> FrontFirst = static (one, other) => other.Depth.CompareTo(one.Depth);
    private static readonly List<InteractiveItem> Nothing = [];

    private readonly Dictionary<int, List<InteractiveItem>> _canvases = [];

    public static InteractiveItemRegistry Instance => World.Current.Service<InteractiveItemRegistry>();

    public void RegisterDraggableItemForCanvas(Canvas? canvas, InteractiveItem? item)
    {
        if (!canvas.IsAlive() || !item.IsAlive() || item.Registered) return;
        if (!_canvases.TryGetValue(canvas.Object.Id, out var items)) _canvases[canvas.Object.Id] = items = [];
        items.Add(item);
        item.Registered = true;
    }

    public void UnregisterDraggableItemForCanvas(Canvas? canvas, InteractiveItem? item)
    {
        // Both may be on their way out.
        if (canvas is not { Object.Id: var key } || item is not { Registered: true } || !_canvases.TryGetValue(key, out var items)) return;
        items.Remove(item);
        item.Registered = false;
        item.ResetDepth();
        if (items.Count == 0) _canvases.Remove(key);
    }

    /// <summary>The frontmost first.</summary>
    public IReadOnlyList<InteractiveItem> GetDraggableItemsForCanvas(Canvas? canvas)
    {
        if (!canvas.IsAlive() || !_canvases.TryGetValue(canvas.Object.Id, out var items)) return Nothing;
        InteractiveItem.UpdateDepths(canvas, items);
        items.Sort(FrontFirst);
        return items;
    }
}
