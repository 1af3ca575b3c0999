using System.Numerics;

namespace Vantorial.Engine.Tests.Layout;

/// <summary>A world with one page of 320 × 692 units.</summary>
internal sealed class Page : IDisposable
{
    public ManualTime Time { get; } = new();
    public World World { get; }
    public SceneObject Top { get; }

    public Page()
    {
        World = new World(Time);
        World.Failed = (error, _) => throw error;
        Top = new SceneObject("Page", World.AddScene("Test").Root, layout: true);
        Top.Add<Canvas>();
    }

    public SceneObject Add(SceneObject parent, float width, float height, string name = "box")
    {
        var created = new SceneObject(name, parent);
        created.Rect.SizeDelta = new(width, height);
        return created;
    }

    public SceneObject Add(float width, float height) => Add(Top, width, height);

    public void Step()
    {
        Time.Advance(1 / 60d);
        World.Step();
        World.EndFrame();
    }

    /// <summary>Returns left, top, width and height, relative to the parent's upper left corner.</summary>
    public static string Place(SceneObject child)
    {
        var (rect, parent) = (child.Rect, child.Parent!.Rect);
        var corner = new Vector2(rect.LocalPosition.X, rect.LocalPosition.Y) + new Vector2(rect.Box.Left, rect.Box.Top);
        return FormattableString.Invariant(
            $"{corner.X - parent.Box.Left:0.##} {parent.Box.Top - corner.Y:0.##} {rect.Width:0.##} {rect.Height:0.##}");
    }

    public void Dispose() => World.Dispose();
}
