namespace Vantorial.Engine;

/// <summary>Helpers for components that affect the layout.</summary>
public static class LayoutTouching
{
    /// <summary>Requests a new layout of the component's rectangle before the next frame is drawn.</summary>
    public static void TouchLayout(this Component component)
    {
        if (component.IsCreated) component.World.Layout.Touch(component.Transform);
    }

    internal static void Change<T>(this Component component, ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        component.TouchLayout();
    }
}
