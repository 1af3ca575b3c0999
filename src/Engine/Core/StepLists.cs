namespace Vantorial.Engine;

/// <summary>The components that are updated in each frame. Only components with update methods are listed.</summary>
internal sealed class StepLists(World world)
{
    private readonly SlotList<IUpdate> _updates = new((component, slot) => ((Component)component).UpdateSlot = slot);
    private readonly SlotList<ILateUpdate> _lateUpdates = new((component, slot) => ((Component)component).LateUpdateSlot = slot);
    private List<Component> _awaitingFirstFrame = [];
    private List<Component> _current = [];

    public void AwaitFirstFrame(Component component)
    {
        var table = TypeTable.Of(component.GetType());
        if (table.HasFirstFrame || table.Updates || table.UpdatesLate) _awaitingFirstFrame.Add(component);
    }

    public void Add(Component component)
    {
        if (component is IUpdate update && component.UpdateSlot < 0) component.UpdateSlot = _updates.Add(update);
        if (component is ILateUpdate late && component.LateUpdateSlot < 0) component.LateUpdateSlot = _lateUpdates.Add(late);
    }

    public void Remove(Component component)
    {
        if (component.UpdateSlot >= 0) _updates.Remove(component.UpdateSlot);
        if (component.LateUpdateSlot >= 0) _lateUpdates.Remove(component.LateUpdateSlot);
        component.UpdateSlot = component.LateUpdateSlot = -1;
    }

    /// <summary>First-frame callbacks may create objects, whose callbacks then run in the same frame.</summary>
    public void RunFirstFrames()
    {
        while (_awaitingFirstFrame.Count > 0)
        {
            (_awaitingFirstFrame, _current) = (_current, _awaitingFirstFrame);
            foreach (var component in _current) component.RunFirstFrame();
            _current.Clear();
        }
    }

    public void RunUpdates()
    {
        var count = _updates.Begin();
        for (var i = 0; i < count; i++)
        {
            if (_updates[i] is not { } component) continue;
            try { component.Update(); }
            catch (Exception error) { world.Report(error, (Component)component); }
        }
    }

    public void RunLateUpdates()
    {
        var count = _lateUpdates.Begin();
        for (var i = 0; i < count; i++)
        {
            if (_lateUpdates[i] is not { } component) continue;
            try { component.LateUpdate(); }
            catch (Exception error) { world.Report(error, (Component)component); }
        }
    }

    /// <summary>A list in insertion order. Removing an item only clears its slot; the list is compacted between frames.</summary>
    private sealed class SlotList<T>(Action<T, int> moved) where T : class
    {
        private readonly List<T?> _items = [];
        private int _holes;

        public T? this[int index] => _items[index];

        public int Add(T item)
        {
            _items.Add(item);
            return _items.Count - 1;
        }

        public void Remove(int slot)
        {
            _items[slot] = null;
            _holes++;
        }

        /// <summary>Compacts the list and returns the number of items to update. Items added during the frame start with the next one.</summary>
        public int Begin()
        {
            if (_holes == 0) return _items.Count;
            var to = 0;
            for (var from = 0; from < _items.Count; from++)
            {
                if (_items[from] is not { } item) continue;
                _items[to] = item;
                moved(item, to++);
            }
            _items.RemoveRange(to, _items.Count - to);
            _holes = 0;
            return to;
        }
    }
}
