using Vantorial.Engine;

namespace QV;

/// <summary>The touchable items of each canvas. They are put in order when somebody asks after a change.</summary>
public sealed class InteractiveItemRegistry
{
    private static readonly Comparison<InteractiveItem> FrontFirst = static (one, other) => other.Depth.CompareTo(one.Depth);
    private static readonly List<InteractiveItem> Nothing = [];

    private readonly Dictionary<int, Items> _canvases = [];

    public static InteractiveItemRegistry Instance => World.Current.Service<InteractiveItemRegistry>();

    public void RegisterDraggableItemForCanvas(Canvas? canvas, InteractiveItem? item)
    {
        if (!canvas.IsAlive() || !item.IsAlive() || item.Registered) return;
        if (!_canvases.TryGetValue(canvas.Object.Id, out var items)) _canvases[canvas.Object.Id] = items = new();
        items.List.Add(item);
        items.IsDirty = true;
        item.Registered = true;
    }

    public void UnregisterDraggableItemForCanvas(Canvas? canvas, InteractiveItem? item)
    {
        // Both may be on their way out.
        if (canvas is not { Object.Id: var key } || item is not { Registered: true } || !_canvases.TryGetValue(key, out var items)) return;
        items.List.Remove(item);
        items.IsDirty = true;
        item.Registered = false;
        item.ResetDepth();
        if (items.List.Count == 0) _canvases.Remove(key);
    }

    /// <summary>The frontmost first.</summary>
    public IReadOnlyList<InteractiveItem> GetDraggableItemsForCanvas(Canvas? canvas)
    {
        if (!canvas.IsAlive() || !_canvases.TryGetValue(canvas.Object.Id, out var items)) return Nothing;
        if (items.IsDirty)
        {
            InteractiveItem.UpdateDepths(canvas, items.List);
            items.List.Sort(FrontFirst);
            items.IsDirty = false;
        }
        return items.List;
    }

    private sealed class Items
    {
        public List<InteractiveItem> List { get; } = [];
        public bool IsDirty { get; set; }
    }
}
