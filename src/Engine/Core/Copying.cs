using System.Collections;

namespace Vantorial.Engine;

/// <summary>
/// Copies a tree of objects. Settable members and owned data are copied, assets are shared, and references within the
/// tree point to the copies.
/// </summary>
internal static class Copying
{
    public static SceneObject Copy(SceneObject original, SceneObject parent)
    {
        var copies = new Dictionary<EngineObject, EngineObject>(ReferenceEqualityComparer.Instance);
        var copy = CopyTree(original, parent, copies);
        foreach (var (from, to) in copies)
        {
            if (from is not Component component) continue;
            CopyMembers(from, to, copies);
            ((Component)to).OnCopied(component);
        }
        copy.Wake();
        return copy;
    }

    /// <param name="top">The root of the copy. It is skipped, since it may be a descendant of the original.</param>
    private static SceneObject CopyTree(SceneObject original, SceneObject parent, Dictionary<EngineObject, EngineObject> copies, SceneObject? top = null)
    {
        var copy = new SceneObject(original.Name, parent, parent.Scene, original.Transform is LayoutRect, asleep: true)
        {
            Tag = original.Tag,
            Layer = original.Layer,
            Active = original.Active,
        };
        copies[original] = copy;
        copies[original.Transform] = copy.Transform;
        foreach (var component in original.Components)
            if (component is not Vantorial.Engine.Transform && !component.IsDestroyed)
                copies[component] = copy.Add(component.GetType());
        foreach (var child in original.Children)
            if (!child.IsDestroyed && child != (top ?? copy)) CopyTree(child, copy, copies, top ?? copy);
        return copy;
    }

    private static void CopyMembers(object from, object to, Dictionary<EngineObject, EngineObject> copies)
    {
        foreach (var member in TypeTable.Of(from.GetType()).Members)
            member.Set(to, CopyValue(member.Get(from), copies));
    }

    private static object? CopyValue(object? value, Dictionary<EngineObject, EngineObject> copies)
    {
        switch (value)
        {
            case null or string or ValueType:
                return value;
            case EngineObject reference:
                return copies.TryGetValue(reference, out var inside) ? inside : reference;
            case Array array:
                var cells = (Array)array.Clone();
                for (var i = 0; i < cells.Length; i++) cells.SetValue(CopyValue(array.GetValue(i), copies), i);
                return cells;
            case IList list:
                var items = (IList)Activator.CreateInstance(list.GetType())!;
                foreach (var item in list) items.Add(CopyValue(item, copies));
                return items;
            case IDictionary map:
                var entries = (IDictionary)Activator.CreateInstance(map.GetType())!;
                foreach (DictionaryEntry entry in map) entries.Add(entry.Key, CopyValue(entry.Value, copies));
                return entries;
            default:
                if (!value.GetType().IsDefined(typeof(OwnedAttribute), inherit: true)) return value;
                var copy = Activator.CreateInstance(value.GetType())!;
                CopyMembers(value, copy, copies);
                return copy;
        }
    }
}
