using System.Reflection;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Fills a tree of objects from a model by their names: #Level shows the model's property Level. "#^Stats" hides its
/// children, "#@Portrait" receives the whole model, and text after a "|" is a comment.
/// </summary>
public static class DataBinding
{
    public delegate void DataBinder(SceneObject sceneObject, object? value);

    public static void ConfigureGraph(SceneObject graph, object? obj, DataBinder defaultHandler, object? bindingDelegate)
    {
        var binders = FindBinders(bindingDelegate);
        foreach (var point in FindPoints(graph, stopAtCaret: true))
        {
            var key = point.Name.TrimStart('#').Split('|')[0].TrimEnd(' ', '\t');
            if (key.StartsWith('^')) key = key[1..];
            if (binders.TryGetValue(key, out var binder) || (key.StartsWith('@') && binders.TryGetValue(key[1..], out binder))) binder(point, obj);
            else if (key.StartsWith('@')) defaultHandler(point, obj);
            else BindProperty(point, key, obj, defaultHandler);
        }
    }

    public static void ConfigureGraph(SceneObject graph, object? obj, DataBinder defaultHandler, DataBinder? atHandler = null)
    {
        foreach (var point in FindPoints(graph, stopAtCaret: false))
        {
            var key = point.Name.TrimStart('#');
            if (key.StartsWith('@')) atHandler?.Invoke(point, obj);
            else BindProperty(point, key, obj, defaultHandler);
        }
    }

    /// <summary>The default mapping: shows the value in the object's label, if it has one.</summary>
    public static void MapTextLabel(SceneObject sceneObject, object? value)
    {
        if (sceneObject.TryGet<Label>(out var label)) label.Text = value?.ToString() ?? "";
    }

    private static void BindProperty(SceneObject point, string key, object? obj, DataBinder handler)
    {
        if (obj is null) handler(point, "");
        else if (obj.GetType().GetProperty(key, BindingFlags.Instance | BindingFlags.Public) is { CanRead: true } property)
            handler(point, property.GetValue(obj));
        else World.Current.Log.Warning($"{obj} did not contain key:{key}");
    }

    private static List<SceneObject> FindPoints(SceneObject graph, bool stopAtCaret)
    {
        var points = new List<SceneObject>();
        Collect(graph);
        return points;

        void Collect(SceneObject sceneObject)
        {
            if (sceneObject.Name.StartsWith('#')) points.Add(sceneObject);
            if (stopAtCaret && sceneObject.Name.StartsWith("#^", StringComparison.Ordinal)) return;
            foreach (var child in sceneObject.Children) Collect(child);
        }
    }

    private static Dictionary<string, DataBinder> FindBinders(object? bindingDelegate)
    {
        var binders = new Dictionary<string, DataBinder>();
        if (bindingDelegate is null) return binders;
        foreach (var method in bindingDelegate.GetType().GetMethods())
        {
            if (method.GetCustomAttribute<BindDataAttribute>() is not { } marked) continue;
            if (Delegate.CreateDelegate(typeof(DataBinder), bindingDelegate, method, throwOnBindFailure: false) is not DataBinder binder) continue;
            foreach (var name in marked.Properties)
            {
                if (binders.ContainsKey(name))
                    World.Current.Log.Error($"Multiple DataBinder methods for property:{name} in class {bindingDelegate.GetType().Name}");
                binders[name] = binder;
            }
        }
        return binders;
    }
}
