namespace Vantorial.Engine;

/// <summary>What components with a say in the layout do when something about them changes.</summary>
public static class LayoutTouching
{
    /// <summary>Has the component's rectangle laid out again before the next frame is drawn.</summary>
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
