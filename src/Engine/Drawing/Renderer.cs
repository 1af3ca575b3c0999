using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>Paints what the cameras of the world see.</summary>
public sealed class Renderer : IDisposable
{
    private Painter? _painter;

    internal World World { get; }

    public Renderer(World world)
    {
        World = world;
        var assets = world.Service<Assets>();
        assets.Register(PictureFiles.Read);
        assets.Register(StretchTable.Read);
    }

    /// <summary>Paints the whole window onto a canvas of its size.</summary>
    public void Draw(SKCanvas target)
    {
        if (_painter?.Skia != target)
        {
            _painter?.Dispose();
            _painter = new Painter { Skia = target };
        }
        foreach (var scene in World.Scenes) DrawPages(scene.Root, _painter);
    }

    public void Dispose() => _painter?.Dispose();

    private void DrawPages(SceneObject at, Painter painter)
    {
        if (!at.ActiveInTree) return;
        if (at.Get<Canvas>() is { IsRunning: true } && at.Transform is LayoutRect page)
        {
            if (!Matrix4x4.Invert(page.Matrix, out var view)) return;
            var scale = World.Screen.Scale;
            view *= Matrix4x4.CreateTranslation(-page.Box.Left, -page.Box.Top, 0) * Matrix4x4.CreateScale(scale, -scale, 1);
            DrawTree(at, painter, view);
            return;
        }
        foreach (var child in at.Children) DrawPages(child, painter);
    }

    private static void DrawTree(SceneObject at, Painter painter, in Matrix4x4 view)
    {
        if (!at.ActiveInTree) return;
        foreach (var component in at.Components)
        {
            if (component is not Drawable { IsRunning: true } drawable) continue;
            var m = at.Transform.Matrix * view;
            painter.Skia.Save();
            painter.Skia.Concat(new SKMatrix(m.M11, m.M21, m.M41, m.M12, m.M22, m.M42, m.M14, m.M24, m.M44));
            painter.Blend = drawable.Blend;
            drawable.Draw(painter);
            painter.Skia.Restore();
        }
        foreach (var child in at.Children) DrawTree(child, painter, view);
    }
}
