using System.Collections.Concurrent;
using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>Renders the world's cameras and pages to any canvas: a window, a test's bitmap or a render target.</summary>
public sealed class Renderer : IDisposable
{
    /// <summary>The number of frames after which an unused render target is freed.</summary>
    private const int IdleFrames = 120;

    private readonly List<Camera> _cameras = [];
    private readonly List<Canvas> _pages = [];
    private readonly Stack<ViewPainter> _painters = new();
    private readonly List<(RenderTarget Target, long Since)> _idle = [];
    private readonly ConcurrentQueue<Effect> _newEffects = new();
    private DriverWarmUp? _warmUp;

    internal World World { get; }

    /// <summary>The graphics processor, or null. Render targets are created on it.</summary>
    public GRContext? Gpu
    {
        get;
        set
        {
            field = value;
            _warmUp?.Dispose();
            _warmUp = null;
        }
    }

    /// <summary>Whether frames prepare the graphics driver for what later ones draw. Each takes longer then.</summary>
    public bool WarmsUp { get; set; } = true;

    /// <summary>Whether some preparation of the graphics driver is left.</summary>
    public bool IsWarmingUp => Gpu is not null && _warmUp is not { HasEnded: true };

    /// <summary>
    /// Whether workers render pictures that were not prepared. These appear a few frames later, or in a low resolution first, but
    /// the window stays responsive. Otherwise frames wait, so that the result is deterministic.
    /// </summary>
    public bool NeverWaits { get; set; }

    /// <summary>The number of pixels per unit for unscaled pictures. Rounded, so that windows of similar size share cached bitmaps.</summary>
    public float PictureScale => MathF.Ceiling(World.Screen.Scale * 4 - 0.01f) / 4;

    /// <summary>The pages in drawing order.</summary>
    internal IReadOnlyList<Canvas> Pages
    {
        get
        {
            SortPages();
            return _pages;
        }
    }

    /// <summary>The enabled cameras in drawing order.</summary>
    public IReadOnlyList<Camera> Cameras
    {
        get
        {
            SortCameras();
            return _cameras;
        }
    }

    /// <summary>The number of groups that ignore the opacity of their parents.</summary>
    internal int IndependentGroups { get; set; }

    /// <summary>Whether a frame was drawn. Otherwise, nothing needs to be rendered in advance.</summary>
    public bool HasDrawn { get; private set; }

    /// <summary>Without this call, the drawing library uses only the oldest processor instructions, which takes twice the time.</summary>
    static Renderer() => SKGraphics.Init();

    public Renderer(World world)
    {
        World = world;
        var assets = world.Service<Assets>();
        var cache = world.Service<PictureCache>();
        assets.Register((files, path) => PictureFiles.Read(files, path, cache));
        assets.Register(StretchTable.Read);
        assets.Register(ReadEffect);
        assets.Register(StageData.Read);
        assets.Register((files, path) => new Material(files.Get<Effect>(path)));
    }

    private Effect ReadEffect(Assets files, string path)
    {
        var effect = Effect.Read(files, path);
        _newEffects.Enqueue(effect);
        return effect;
    }

    /// <summary>Renders the whole window: first the cameras, then the pages without a camera. Does not clear the canvas.</summary>
    public void Draw(SKCanvas window)
    {
        HasDrawn = true;
        if (WarmsUp && IsWarmingUp) (_warmUp ??= new(_newEffects)).DrawNext(window);
        FreeIdleTargets();
        SortCameras();
        var place = window.TotalMatrix;
        for (var i = 0; i < _cameras.Count; i++)
        {
            if (_cameras[i].Target is null) Draw(_cameras[i], window, place);
            else Draw(_cameras[i]);
        }
        var pages = Pages;
        var size = new Box(0, 0, World.Screen.Width, World.Screen.Height);
        for (var i = 0; i < pages.Count; i++)
        {
            var page = pages[i];
            if (!page.StandsAlone || page.Viewer.IsAlive()) continue;
            var view = ViewOf(page);
            var opacity = page.Object.Parent is { } above ? Group.OpacityOf(above) : 1;
            using var painter = Borrow();
            painter.Painter.PaintPage(page.Object, window, Placed(view, place), MapBox(size, place), opacity);
        }
        window.SetMatrix(place);
    }

    /// <summary>Converts a screen position to a point on the object's plane, in local space.</summary>
    /// <param name="screen">In pixels, Y up.</param>
    /// <returns>False if the plane is seen from the side or lies behind the camera.</returns>
    public bool TryToLocal(Transform transform, Vector2 screen, out Vector2 local) => TryToLocal(transform, ViewOf(transform.Object), screen, out local);

    /// <summary>Like the other overload, for repeated calls with the same view.</summary>
    internal bool TryToLocal(Transform transform, in View view, Vector2 screen, out Vector2 local)
    {
        var m = transform.Matrix * view.Matrix;
        // Points on the plane have Z = 0, so the matrix can be reduced and inverted.
        var plane = new Matrix4x4(m.M11, m.M12, m.M14, 0, m.M21, m.M22, m.M24, 0, m.M41, m.M42, m.M44, 0, 0, 0, 0, 1);
        local = default;
        if (!Matrix4x4.Invert(plane, out var inverse)) return false;
        var point = Vector3.Transform(new Vector3(screen.X, World.Screen.Height - screen.Y, 1), inverse);
        if (point.Z <= 0) return false;
        local = new Vector2(point.X, point.Y) / point.Z;
        return true;
    }

    /// <summary>Converts a point on the object's plane to a screen position in pixels, Y up.</summary>
    public Vector2 ToScreen(Transform transform, Vector2 local)
    {
        var point = Vector4.Transform(new Vector4(local, 0, 1), transform.Matrix * ViewOf(transform.Object).Matrix);
        return new(point.X / point.W, World.Screen.Height - point.Y / point.W);
    }

    /// <summary>Returns how the drawable will show its picture, as far as it is known before the first frame.</summary>
    public PictureUse UseOf(Drawable drawable)
    {
        var pixels = Painter.Measure(View.ToSkia(drawable.Matrix * ViewOf(drawable.Object).Matrix), default);
        if (drawable.StaysCoarse) pixels = MathF.Min(pixels, PictureScale);
        return new(drawable.ShownPicture!, Painter.Round(pixels, PictureScale) * drawable.PictureStretch, pixels * drawable.PictureStretch);
    }

    /// <summary>Returns a render target from the pool. Give it back with <see cref="Release"/>.</summary>
    public RenderTarget TakeTarget(int width, int height)
    {
        for (var i = 0; i < _idle.Count; i++)
        {
            var target = _idle[i].Target;
            if (target.Width != width || target.Height != height) continue;
            _idle.RemoveAt(i);
            return target;
        }
        return new RenderTarget(Gpu, width, height);
    }

    public void Release(RenderTarget target) => _idle.Add((target, World.Clock.Frame));

    public void Dispose()
    {
        _warmUp?.Dispose();
        foreach (var painter in _painters) painter.Dispose();
        foreach (var (target, _) in _idle) target.Dispose();
        _painters.Clear();
        _idle.Clear();
    }

    /// <summary>Saves a part of a page as a PNG file, without what is behind and in front of it.</summary>
    /// <param name="pixelsPerUnit">The size of the picture.</param>
    public void SavePicture(LayoutRect part, float pixelsPerUnit, string file)
    {
        var (width, height) = ((int)MathF.Ceiling(part.Width * pixelsPerUnit), (int)MathF.Ceiling(part.Height * pixelsPerUnit));
        var target = TakeTarget(width, height);
        try
        {
            target.Clear();
            var view = View.Flat(FlatPage(part.Transform.Matrix, part.Box, pixelsPerUnit));
            DrawCompletely(() =>
            {
                using var painter = Borrow();
                painter.Painter.PaintPage(part.Object, target.Begin(), view, new Box(0, 0, width, height), opacity: 1);
            });
            using var image = target.Snapshot();
            image.SavePng(file);
        }
        finally { Release(target); }
    }

    /// <summary>Renders a camera once, with all of its pictures.</summary>
    internal void DrawCompletely(Camera camera) => DrawCompletely(() => Draw(camera));

    private void DrawCompletely(Action draw)
    {
        var neverWaits = NeverWaits;
        NeverWaits = false;
        try { draw(); }
        finally { NeverWaits = neverWaits; }
    }

    internal void Draw(Camera camera)
    {
        if (camera.Target is not { } target) throw new InvalidOperationException($"the camera \"{camera.Object.Path}\" has no target to paint on");
        Draw(camera, target.Begin(), SKMatrix.Identity);
    }

    internal void Add(Camera camera) => _cameras.Add(camera);
    internal void Remove(Camera camera) => _cameras.Remove(camera);
    internal void Add(Canvas page) => _pages.Add(page);
    internal void Remove(Canvas page) => _pages.Remove(page);

    /// <summary>Returns the view of the object's page, or of the first camera that renders the object.</summary>
    internal View ViewOf(SceneObject sceneObject)
    {
        for (var current = sceneObject; current is not null; current = current.Parent)
            if (current.Get<Canvas>() is { InWorld: false } page) return ViewOf(page);
        for (var i = 0; i < _cameras.Count; i++)
        {
            var camera = _cameras[i];
            if ((camera.SeesAllScenes || camera.Object.Scene == sceneObject.Scene) && (camera.Layers >> sceneObject.Layer & 1) != 0) return camera.View;
        }
        return View.Flat(FlatPage(Matrix4x4.Identity, new Box(0, 0, 0, 0), World.Screen.Scale));
    }

    internal View ViewOf(Canvas page)
    {
        if (page.Viewer.Live() is { } camera) return camera.View;
        // Nested pages are positioned by the outermost one.
        while (page.Above is { InWorld: false } above) page = above;
        return View.Flat(FlatPage(page.Transform.Matrix, page.Rect.Box, World.Screen.Scale));
    }

    /// <param name="scale">In pixels per unit.</param>
    private static Matrix4x4 FlatPage(in Matrix4x4 place, Box box, float scale)
    {
        // A page with a scale of 0 is invisible.
        if (!Matrix4x4.Invert(place, out var view)) return default;
        return view * Matrix4x4.CreateTranslation(-box.Left, -box.Top, 0) * Matrix4x4.CreateScale(scale, -scale, 1);
    }

    private void Draw(Camera camera, SKCanvas target, in SKMatrix place)
    {
        camera.RaiseBeforeCulling();
        var pixels = camera.Pixels;
        var height = camera.Target?.Height ?? World.Screen.Height;
        var window = MapBox(new Box(pixels.X, height - pixels.Top, pixels.Width, pixels.Height), place);
        if (window.Width < 1 || window.Height < 1) return;
        var saved = target.Save();
        target.ResetMatrix();
        target.ClipRect(new SKRect(window.Left, window.Bottom, window.Right, window.Top));
        if (camera.Background is { } background) target.Clear(background.ToSkia());
        camera.RaiseBeforeDrawing();
        using (var painter = Borrow()) painter.Painter.PaintCamera(camera, target, Placed(camera.View, place), window);
        target.RestoreToCount(saved);
        camera.RaiseAfterDrawing();
    }

    private static View Placed(in View view, in SKMatrix place) =>
        place.IsIdentity ? view : view with { Matrix = view.Matrix * View.FromSkia(place) };

    private static Box MapBox(Box box, in SKMatrix place)
    {
        var mapped = place.MapRect(new SKRect(box.Left, box.Bottom, box.Right, box.Top));
        return new(mapped.Left, mapped.Top, mapped.Width, mapped.Height);
    }

    /// <summary>A stable insertion sort, since the lists are short and usually already in order.</summary>
    private void SortCameras()
    {
        for (var i = 1; i < _cameras.Count; i++)
            for (var j = i; j > 0 && _cameras[j - 1].Depth > _cameras[j].Depth; j--)
                (_cameras[j - 1], _cameras[j]) = (_cameras[j], _cameras[j - 1]);
    }

    private void SortPages()
    {
        for (var i = 1; i < _pages.Count; i++)
            for (var j = i; j > 0 && Covers(_pages[j - 1], _pages[j]); j--)
                (_pages[j - 1], _pages[j]) = (_pages[j], _pages[j - 1]);
    }

    private bool Covers(Canvas a, Canvas b)
    {
        if (a.SortingLayer != b.SortingLayer) return a.SortingLayer > b.SortingLayer;
        if (a.Order != b.Order) return a.Order > b.Order;
        return IsAfter(a.Object, b.Object);
    }

    /// <summary>Whether one object comes after the other in the tree.</summary>
    private bool IsAfter(SceneObject a, SceneObject b)
    {
        if (a.Scene != b.Scene) return IndexOf(a.Scene) > IndexOf(b.Scene);
        var (depthA, depthB) = (DepthOf(a), DepthOf(b));
        var (upA, upB) = (a, b);
        for (var i = depthA; i > depthB; i--) upA = upA.Parent!;
        for (var i = depthB; i > depthA; i--) upB = upB.Parent!;
        if (upA == upB) return depthA > depthB;
        while (upA.Parent != upB.Parent) (upA, upB) = (upA.Parent!, upB.Parent!);
        return upA.SiblingIndex > upB.SiblingIndex;
    }

    private int IndexOf(Scene scene)
    {
        for (var i = 0; i < World.Scenes.Count; i++)
            if (World.Scenes[i] == scene) return i;
        return -1;
    }

    private static int DepthOf(SceneObject sceneObject)
    {
        var depth = 0;
        for (var current = sceneObject.Parent; current is not null; current = current.Parent) depth++;
        return depth;
    }

    private void FreeIdleTargets()
    {
        for (var i = _idle.Count - 1; i >= 0; i--)
        {
            if (World.Clock.Frame - _idle[i].Since < IdleFrames) continue;
            _idle[i].Target.Dispose();
            _idle.RemoveAt(i);
        }
    }

    /// <summary>Cameras can be rendered while another one is being rendered, so each call uses its own painter.</summary>
    private Borrowed Borrow() => new(this, _painters.TryPop(out var idle) ? idle : new ViewPainter(this));

    private readonly struct Borrowed(Renderer renderer, ViewPainter painter) : IDisposable
    {
        public ViewPainter Painter => painter;
        public void Dispose() => renderer._painters.Push(painter);
    }
}
