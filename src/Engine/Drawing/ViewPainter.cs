/*
 * Paints one view at a time onto a Skia canvas, in tree order for pages and sorted for cameras.
 * `PaintPage` and `PaintCamera` first call `Begin`, which sets the canvas, view, window and sort
 * mode that the other methods read. For cameras, `Gather` collects entries in `_seen`, and
 * `PaintSeen` sorts and draws them. A tree with a clip, mask, blur or cache is one entry; it is
 * drawn through `PaintScoped`, below which objects are gathered and sorted again. Methods that
 * change the view or window for a subtree put them back afterwards, so that its siblings are
 * unaffected.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// Renders the view of one camera or page. Pages are drawn in the order of their tree. For cameras, all visible objects
/// are collected and sorted; a tree with a clip, mask or blur is sorted as a single object.
/// </summary>
internal sealed class ViewPainter : IDisposable
{
    private readonly Renderer _renderer;
    private readonly Painter _painter = new() { Skia = null! };
    /// <summary>
    /// Shared by all layers and cached images. It must be opaque white with normal blending between
    /// uses, so code that changes it resets it straight away.
    /// </summary>
    private readonly SKPaint _layer = new();
    /// <summary>
    /// Works like a stack: a nested tree appends its entries behind those of the outer one, and
    /// `PaintSeen` removes them before the outer one continues.
    /// </summary>
    private readonly List<Seen> _seen = [];
    private readonly SoftLayers _softLayers = new();

    private SKCanvas _skia = null!;
    private View _view;
    private Camera? _camera;
    private DepthOfField? _focus;
    /// <summary>
    /// True while objects are sorted by depth. It is false inside pages, even those that a camera
    /// shows.
    /// </summary>
    private bool _sorts;
    private int _arrived;

    /// <summary>The visible area in pixels of the target, Y down.</summary>
    private Box _window;

    public ViewPainter(Renderer renderer) => _renderer = renderer;

    public void PaintPage(SceneObject page, SKCanvas target, in View view, Box window, float opacity)
    {
        Begin(target, view, window, null);
        PaintTree(page, opacity, isTop: true);
    }

    public void PaintCamera(Camera camera, SKCanvas target, in View view, Box window)
    {
        Begin(target, view, window, camera);
        if (camera.SeesAllScenes)
        {
            var scenes = camera.World.Scenes;
            for (var i = 0; i < scenes.Count; i++) Gather(scenes[i].Root, 1);
        }
        else Gather(camera.Object.Scene.Root, 1);
        // Standalone pages aren't tied to the walk through the scenes, so their inherited opacity
        // must be looked up from their parent.
        var pages = _renderer.Pages;
        for (var i = 0; i < pages.Count; i++)
            if (pages[i].StandsAlone && pages[i].Viewer == camera) AddPage(pages[i], Group.OpacityOf(pages[i].Object.Parent!));
        PaintSeen(0);
    }

    public void Dispose()
    {
        _painter.Dispose();
        _layer.Dispose();
        _softLayers.Dispose();
    }

    private void Begin(SKCanvas target, in View view, Box window, Camera? camera)
    {
        _skia = target;
        _view = view;
        _window = window;
        _camera = camera;
        _focus = camera?.Get<DepthOfField>() is { IsRunning: true } focus ? focus : null;
        _sorts = camera is not null;
        _arrived = 0;
        _painter.Skia = target;
        _painter.Light = camera?.Light ?? Color.White;
        (_painter.UsualPixelsPerUnit, _painter.NeverWaits) = (_renderer.PictureScale, _renderer.NeverWaits);
    }

    // --- Tree order

    private void PaintTree(SceneObject sceneObject, float opacity, bool isTop = false)
    {
        if (!sceneObject.ActiveInTree) return;
        if (HasScope(sceneObject)) PaintScoped(sceneObject, opacity, isTop);
        else
        {
            // An invisible object still has its children visited, because a group among them may
            // ignore the opacity of its parents.
            if (opacity > 0) PaintOwn(sceneObject, opacity);
            PaintBelow(sceneObject, opacity);
        }
    }

    private void PaintBelow(SceneObject sceneObject, float opacity)
    {
        var children = sceneObject.Children;
        if (!_sorts)
        {
            for (var i = 0; i < children.Count; i++) PaintTree(children[i], opacity);
            return;
        }
        // Entries before this index belong to outer trees that are still being drawn, and must
        // stay untouched.
        var first = _seen.Count;
        for (var i = 0; i < children.Count; i++) Gather(children[i], opacity);
        PaintSeen(first);
    }

    private void PaintOwn(SceneObject sceneObject, float opacity)
    {
        if (_sorts && !IsOnLayer(sceneObject)) return;
        var components = sceneObject.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is Drawable { IsRunning: true, Visible: true } drawable) Paint(drawable, opacity);
    }

    private void PaintScoped(SceneObject sceneObject, float opacity, bool isTop)
    {
        var scopes = new Scopes(sceneObject);
        // A disabled canvas hides its whole tree. A standalone one is skipped when met inside
        // another tree, and drawn only when it is the starting point.
        if (scopes.Canvas is { IsRunning: false } || (!isTop && scopes.Canvas is { StandsAlone: true })) return;
        if (!TryFade(scopes.Group, ref opacity)) return;
        var view = _view;
        if (scopes.Perspective.Live() is { } perspective) _view = view with { Matrix = perspective.Matrix * view.Matrix };
        var saved = _skia.SaveCount;
        if (scopes.Blur is { Radius: > 0 } blur) PaintBlurred(sceneObject, blur, scopes, opacity);
        else
        {
            // The layer now carries the opacity, so the parts are drawn opaque. This also lets the
            // tree use its cache, which needs an opacity of 1.
            if (scopes.Group.IsAlive() && TryBeginFade(sceneObject, opacity)) opacity = 1;
            if (scopes.Cache.Live() is not { } cache || !TryPaintCached(sceneObject, cache, scopes, opacity)) PaintClipped(sceneObject, scopes, opacity);
        }
        // Also closes the layer that `TryBeginFade` may have left open, which is what blends it
        // into the target.
        _skia.RestoreToCount(saved);
        _view = view;
    }

    /// <summary>Begins a layer with that opacity, so that overlapping parts of a translucent tree don't show through each other.</summary>
    /// <returns>False if the tree needs no layer, or would look different in one.</returns>
    private bool TryBeginFade(SceneObject tree, float opacity)
    {
        if (_sorts || opacity is <= 0 or >= 1) return false;
        var parts = 0;
        // A single part can't overlap another one, so it can be faded directly without the cost of
        // a layer.
        if (!CanFadeAsOne(tree, ref parts) || parts < 2) return false;
        _layer.Color = SKColors.White.WithAlpha((byte)(opacity * 255 + 0.5f));
        // The bounds of a layer are given in the current coordinates, and `Cover` returns pixels.
        _skia.ResetMatrix();
        _skia.SaveLayer(ToRect(Cover(tree)), _layer);
        _layer.Color = SKColors.White;
        return true;
    }

    /// <summary>
    /// Returns whether a layer doesn't change the look of the tree: other blend modes need the background, some groups
    /// keep their own opacity, and a blur or perspective draws outside the area that <see cref="Cover"/> returns.
    /// </summary>
    private static bool CanFadeAsOne(SceneObject tree, ref int parts)
    {
        // Inactive trees draw nothing, so they can't prevent the layer. `parts` keeps counting
        // across the recursion.
        if (!tree.ActiveInTree) return true;
        var components = tree.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (!components[i].IsRunning) continue;
            switch (components[i])
            {
                case Drawable { Visible: true, Blend: not BlendMode.Normal } or Group { IgnoresParents: true } or Blur { Radius: > 0 } or Perspective:
                    return false;
                case Drawable { Visible: true }: parts++; break;
            }
        }
        var children = tree.Children;
        for (var i = 0; i < children.Count; i++)
            if (!CanFadeAsOne(children[i], ref parts)) return false;
        return true;
    }

    /// <returns>False if the tree must be drawn normally.</returns>
    private bool TryPaintCached(SceneObject sceneObject, PaintCache cache, in Scopes scopes, float opacity)
    {
        // A translucent tree can't be cached: blending its parts separately looks different from blending a single image.
        var fingerprint = opacity < 1 || _focus.IsAlive() ? 0 : Fingerprint.Of(sceneObject, HashCode.Combine(_view.Matrix, _window), blends: false);
        // The image no longer matches the tree, so drop it. The tree is then drawn normally until
        // `StillFrames` reaches the limit, so that one that keeps changing isn't rendered into a
        // new image every frame.
        if (!cache.Compare(fingerprint)) cache.Keep(null, default);
        if (cache.StillFrames < PaintCache.FramesBefore) return false;
        var isNew = cache.Still is null;
        if (isNew)
        {
            var cover = Cover(sceneObject);
            // Round outwards to whole pixels, so that the image can be drawn back without
            // resampling: an area from 10.3 to 20.6 becomes 10 to 21.
            var corner = new Vector2(MathF.Floor(cover.Left), MathF.Floor(cover.Bottom));
            var area = Box.Between(corner, new(MathF.Ceiling(cover.Right), MathF.Ceiling(cover.Top)));
            if (area is not { Width: >= 1, Height: >= 1 }) return false;
            _painter.IsCoarse = false;
            Keep(sceneObject, cache, scopes, area, 1, null);
        }
        _skia.ResetMatrix();
        _skia.DrawImage(cache.Still!, cache.StillPlace, default(SKSamplingOptions), _layer);
        // If something set the flag while the image was rendered, the image serves for this frame
        // but isn't kept as the final one.
        if (isNew && _painter.IsCoarse) cache.Forget();
        return true;
    }

    private void PaintClipped(SceneObject sceneObject, in Scopes scopes, float opacity)
    {
        // The object's own drawables come before the clip and mask, which therefore affect only
        // its children.
        if (opacity > 0) PaintOwn(sceneObject, opacity);
        if (!scopes.Clip.IsAlive() && !scopes.Mask.IsAlive())
        {
            PaintBelow(sceneObject, opacity);
            return;
        }
        // Keep the matrix from before the changes below, since the mask is drawn with it after the
        // children.
        var (window, matrix) = (_window, sceneObject.Transform.Matrix * _view.Matrix);
        var saved = _skia.Save();
        if (scopes.Clip.Live() is { } clip) Narrow(clip.Box, matrix, clips: true);
        if (scopes.Mask.Live() is { } mask)
        {
            // An inverted mask hides what lies inside its area. The rest stays visible, so the
            // window can't shrink to that area.
            if (!mask.Inverted) Narrow(mask.Area.Grow(mask.Picture.Bleed), matrix, clips: false);
            _skia.ResetMatrix();
            // The children need a layer of their own. Otherwise, cutting out the mask would also
            // erase what was drawn behind them.
            _skia.SaveLayer(ToRect(_window), null);
        }
        if (_window is { Width: > 0, Height: > 0 })
        {
            PaintBelow(sceneObject, opacity);
            if (scopes.Mask.Live() is { } shape) CutOut(shape, matrix);
        }
        _skia.RestoreToCount(saved);
        _window = window;
    }

    /// <summary>Removes the parts of the layer that the mask hides.</summary>
    private void CutOut(Mask mask, in Matrix4x4 matrix)
    {
        // `DstIn` keeps the children where the mask is opaque, `DstOut` where it is transparent.
        var cut = mask.Inverted ? SKBlendMode.DstOut : SKBlendMode.DstIn;
        _layer.BlendMode = cut;
        _skia.ResetMatrix();
        // The mask gets its own layer, so that the blend mode also applies to pixels that its
        // picture doesn't touch. With `DstIn`, these must be erased too.
        _skia.SaveLayer(_layer);
        _layer.BlendMode = SKBlendMode.SrcOver;
        _skia.SetMatrix(View.ToSkia(matrix));
        // The painter still has the opacity, blend mode and material of the last drawable, which
        // must not affect the mask.
        Ready(matrix, mask.Area, 1, BlendMode.Normal, null);
        if (mask.Picture.IsSliced) _painter.DrawSliced(mask.Picture, mask.Area, Color.White);
        else _painter.Draw(mask.Picture, mask.Area, Color.White);
        _skia.Restore();
    }

    /// <summary>Uses the cached image if the tree hasn't changed since the last frame.</summary>
    private void PaintBlurred(SceneObject sceneObject, Blur blur, in Scopes scopes, float opacity)
    {
        if (opacity <= 0) return;
        // Half the radius, converted to pixels: a radius of 8 at 2 pixels per unit gives a spread
        // of 8.
        var spread = blur.Radius / 2 * Painter.Measure(View.ToSkia(sceneObject.Transform.Matrix * _view.Matrix), default);
        // Opacity isn't part of the fingerprint. It is applied when the image is drawn, so a
        // fading tree can keep its image.
        var fingerprint = Fingerprint.Of(sceneObject, HashCode.Combine(_view.Matrix, _window, spread));
        var isStill = blur.Compare(fingerprint);

        // Include the surroundings of the visible area, since the blur spreads them into it.
        var window = _window;
        _window = window.Grow(3 * spread);
        // Beyond three times the spread, a Gaussian blur has practically faded out.
        var area = Within(_window, Cover(sceneObject).Grow(3 * spread));
        if (area is { Width: >= 1, Height: >= 1 } && isStill)
        {
            if (blur.Still is null) KeepBlurred(sceneObject, blur, scopes, area, spread);
            _layer.Color = SKColors.White.WithAlpha((byte)(opacity * 255 + 0.5f));
            _skia.ResetMatrix();
            _skia.DrawImage(blur.Still!, blur.StillPlace, new SKSamplingOptions(SKFilterMode.Linear), _layer);
            _layer.Color = SKColors.White;
        }
        else if (area is { Width: >= 1, Height: >= 1 })
        {
            // While the tree changes, its image is outdated, and the blur is applied directly
            // through a layer instead.
            blur.Keep(null, default);
            _skia.ResetMatrix();
            _skia.SaveLayer(ToRect(area), _softLayers.Get(spread, opacity));
            PaintClipped(sceneObject, scopes, 1);
            _skia.Restore();
        }
        _window = window;
    }

    /// <summary>Renders the blurred tree in low resolution and caches it.</summary>
    private void KeepBlurred(SceneObject sceneObject, Blur blur, in Scopes scopes, Box area, float spread)
    {
        // A blurred image has no fine detail to lose. A spread of 8 gives a shrink of 0.25 and a
        // blur of 2 pixels in the small image; spreads up to 2 keep the full resolution.
        var shrink = MathF.Min(1, 2 / spread);
        Keep(sceneObject, blur, scopes, area, shrink, _softLayers.Get(spread * shrink, 1));
    }

    /// <summary>
    /// Redirects painting to a separate target by swapping the canvas, view and window, and stores
    /// the result in the cache. The painter has its own reference to the canvas, which must be
    /// swapped and restored together with `_skia`.
    /// </summary>
    private void Keep(SceneObject sceneObject, CachingScope cache, in Scopes scopes, Box area, float shrink, SKPaint? layer)
    {
        var (skia, view, window) = (_skia, _view, _window);
        var target = _renderer.TakeTarget((int)MathF.Ceiling(area.Width * shrink), (int)MathF.Ceiling(area.Height * shrink));
        _skia = _painter.Skia = target.Begin();
        _skia.Clear();
        _skia.ResetMatrix();
        // Moves the corner of the area to the corner of the target, then the window covers the
        // whole target.
        _view = view with { Matrix = view.Matrix * ToPixels(area, shrink) };
        _window = new Box(0, 0, target.Width, target.Height);
        if (layer is not null) _skia.SaveLayer(layer);
        PaintClipped(sceneObject, scopes, 1);
        if (layer is not null) _skia.Restore();
        _skia = skia;
        _painter.Skia = skia;
        _view = view;
        _window = window;
        // The place follows from the size of the target, since that was rounded up. At a shrink of
        // 0.25, a target of 26 pixels covers 104, even if the area is only 101 wide; using 101
        // would squeeze the image.
        cache.Keep(target.Snapshot(), SKRect.Create(area.X, area.Y, target.Width / shrink, target.Height / shrink));
        _renderer.Release(target);
    }

    /// <summary>Returns the transform to pixels of a smaller target. X and Y are not divided by W yet.</summary>
    private static Matrix4x4 ToPixels(Box window, float shrink) => new(
        shrink, 0, 0, 0,
        0, shrink, 0, 0,
        0, 0, 1, 0,
        -window.X * shrink, -window.Y * shrink, 0, 1);

    // --- Sorted by depth

    private void Gather(SceneObject sceneObject, float opacity)
    {
        if (!sceneObject.ActiveInTree) return;
        if (HasScope(sceneObject))
        {
            var scopes = new Scopes(sceneObject);
            if (scopes.Canvas.Live() is { } page)
            {
                if (page is { InWorld: true, IsRunning: true }) AddPage(page, opacity);
                // The objects below a canvas are never gathered one by one, whether its page is
                // shown or not.
                return;
            }
            if (scopes.Clip.IsAlive() || scopes.Mask.IsAlive() || scopes.Blur is { Radius: > 0 } || scopes.Cache.IsAlive())
            {
                // The tree takes its place from a drawable on the object itself. `Stage` uses an
                // invisible image to order its resting layers this way.
                var drawable = sceneObject.Get<Drawable>();
                // This is the opacity without the object's own group, because `PaintScoped`
                // applies that when the entry is drawn. Applying it here too would count it twice.
                _seen.Add(new Seen(null, sceneObject, drawable?.SortingLayer ?? 0, drawable?.Order ?? 0, DepthOf(sceneObject), _arrived++,
                    opacity, IsPage: false));
                return;
            }
            // A group alone doesn't hold its tree together: its children are sorted among all
            // other objects.
            if (!TryFade(scopes.Group, ref opacity)) return;
        }
        if (opacity > 0 && IsOnLayer(sceneObject))
        {
            var components = sceneObject.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is Drawable { IsRunning: true, Visible: true } drawable && IsInView(drawable, out var depth))
                    _seen.Add(new Seen(drawable, sceneObject, drawable.SortingLayer, drawable.Order, depth, _arrived++, opacity, IsPage: false));
        }
        var children = sceneObject.Children;
        for (var i = 0; i < children.Count; i++) Gather(children[i], opacity);
    }

    /// <summary>
    /// Bit n of the camera's mask stands for layer n, so layer 3 is seen if the mask contains 8.
    /// Only valid while a camera is painted, as pages have none.
    /// </summary>
    private bool IsOnLayer(SceneObject sceneObject) => (_camera!.Layers >> sceneObject.Layer & 1) != 0;

    private void AddPage(Canvas page, float opacity) =>
        _seen.Add(new Seen(null, page.Object, page.SortingLayer, page.Order, DepthOf(page.Object), _arrived++, opacity, IsPage: true));

    private float DepthOf(SceneObject sceneObject) => _view.DepthOf(sceneObject);

    private bool IsInView(Drawable drawable, out float depth)
    {
        // Uses the drawable's own matrix, which may differ from that of its object, as with the
        // ground layers of a stage.
        var matrix = drawable.Matrix * _view.Matrix;
        depth = matrix.M43;
        return Look(matrix, drawable, out _) != Sight.None;
    }

    /// <summary>Draws the collected objects from that index on, and removes them from the list.</summary>
    private void PaintSeen(int first)
    {
        // Fixed before drawing, because nested trees append to the list and shrink it back to this
        // length.
        var end = _seen.Count;
        CollectionsMarshal.AsSpan(_seen)[first..].Sort(Seen.BackToFront);
        for (var i = first; i < end; i++)
        {
            var seen = _seen[i];
            if (seen.Drawable.Live() is { } drawable)
            {
                Paint(drawable, seen.Opacity);
                continue;
            }
            // A page keeps the order of its tree, while other entries sort their contents again.
            // Sorting is switched back on afterwards, as this method only runs in that mode.
            _sorts = !seen.IsPage;
            PaintTree(seen.Object, seen.Opacity, isTop: true);
            _sorts = true;
        }
        _seen.RemoveRange(first, end - first);
    }

    // --- Single drawables

    private void Paint(Drawable drawable, float opacity)
    {
        var matrix = drawable.Matrix * _view.Matrix;
        var bounds = drawable.Bounds;
        var sight = Look(matrix, drawable, out var pixels);
        if (sight == Sight.None) return;

        var saved = _skia.SaveCount;
        _skia.SetMatrix(View.ToSkia(matrix));
        if (sight == Sight.Cut)
        {
            // Corners behind the viewer would be projected wrongly, so only the part in front of
            // the near plane may be drawn.
            _skia.Save();
            using var front = NearPlane.Cut(bounds, matrix, _view.Near);
            _skia.ClipPath(front, SKClipOperation.Intersect, true);
        }
        Ready(matrix, bounds, opacity, drawable.Blend, drawable.Material);
        var softness = _focus.IsAlive() ? _focus.SpreadAt(matrix.M43) * _renderer.World.Screen.Scale : 0;
        // Whole images receive the softness through the painter below. Other drawables are blurred
        // in a layer, but only if the effect exceeds half a pixel.
        var layered = softness > 0.5f && drawable is not Image { IsWhole: true };
        if (layered)
        {
            _skia.ResetMatrix();
            _skia.SaveLayer(ToRect(Within(_window, pixels.Grow(3 * softness))), _softLayers.Get(softness, 1));
            // The layer was opened in pixel coordinates, but the drawable expects its own.
            _skia.SetMatrix(View.ToSkia(matrix));
        }
        (_painter.Softness, _painter.IsCut) = (layered ? 0 : softness, sight == Sight.Cut);
        // Caps the resolution: with a usual value of 2, a card seen at 5 pixels per unit is still
        // drawn for 2.
        if (drawable.StaysCoarse) _painter.PixelsPerUnit = MathF.Min(_painter.PixelsPerUnit, _painter.UsualPixelsPerUnit);
        try { drawable.Draw(_painter); }
        catch (Exception error) { _renderer.World.Report(error, drawable); }
        _skia.RestoreToCount(saved);
    }

    /// <summary>
    /// Sets the painter's state for one shape. It resets softness and cut, so callers that need
    /// them must set them afterwards.
    /// </summary>
    private void Ready(in Matrix4x4 matrix, Box bounds, float opacity, BlendMode blend, Material? material)
    {
        _painter.PixelsPerUnit = Painter.Measure(View.ToSkia(matrix), bounds.Center);
        _painter.Matrix = matrix;
        (_painter.Opacity, _painter.Blend, _painter.Material) = (opacity, blend, material);
        (_painter.Softness, _painter.IsCut) = (0, false);
        // Time starts over after 3600, since a float gets coarser as it grows. Below that, its
        // steps stay under 0.00025.
        material?.SetFrame((float)(_renderer.World.Clock.Time % 3600), bounds.Size);
    }

    private Sight Look(in Matrix4x4 matrix, Drawable drawable, out Box pixels)
    {
        // The test uses the bounding box, so a rotated shape may pass although none of its pixels
        // is in the window.
        var sight = _view.Project(matrix, drawable.Bounds, drawable.Depth, out pixels);
        return pixels.Overlaps(_window) ? sight : Sight.None;
    }

    /// <summary>Returns the area in which a tree draws, to keep layers small.</summary>
    private Box Cover(SceneObject tree)
    {
        var covered = default(Box?);
        Add(tree);
        // Without visible drawables the result is an empty box, for which callers that cache an
        // image create none.
        return covered is { } all ? Within(_window, all) : default;

        void Add(SceneObject sceneObject)
        {
            if (!sceneObject.ActiveInTree) return;
            var components = sceneObject.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is Drawable { IsRunning: true, Visible: true } drawable
                    && Look(drawable.Matrix * _view.Matrix, drawable, out var pixels) != Sight.None)
                    covered = covered?.Union(pixels) ?? pixels;
            var children = sceneObject.Children;
            for (var i = 0; i < children.Count; i++) Add(children[i]);
        }
    }

    /// <summary>
    /// Y points down in pixels, so the bottom of a box is its smaller Y and becomes the top of
    /// Skia's rectangle.
    /// </summary>
    private static SKRect ToRect(Box pixels) => new(pixels.Left, pixels.Bottom, pixels.Right, pixels.Top);

    private static Box Within(Box window, Box box)
    {
        var min = Vector2.Max(box.Min, window.Min);
        // Boxes that don't overlap give an empty box instead of a negative size: with a window
        // from 0 to 100 and a box from 120 to 150, both ends become 120.
        return Box.Between(min, Vector2.Max(Vector2.Min(box.Max, window.Max), min));
    }

    private void Narrow(Box box, in Matrix4x4 matrix, bool clips)
    {
        _skia.SetMatrix(View.ToSkia(matrix));
        if (clips) _skia.ClipRect(new SKRect(box.Left, box.Bottom, box.Right, box.Top), SKClipOperation.Intersect, true);
        // The window shrinks to the bounding box only, while Skia clips exactly. The caller must
        // restore both.
        _window = _view.Project(matrix, box, out var pixels) == Sight.None ? default : Within(_window, pixels);
    }

    private bool TryFade(Group? group, ref float opacity)
    {
        // Parents at 0.5 and a group at 0.5 give 0.25, or 0.5 if the group ignores its parents.
        if (group is not null) opacity = group.IgnoresParents ? group.Opacity : opacity * group.Opacity;
        // An invisible tree can be skipped only if no independent group exists, since one below it
        // could still be visible.
        return opacity > 0 || _renderer.IndependentGroups > 0;
    }

    /// <summary>
    /// Checks only the type, so disabled scopes count too. `Scopes` then leaves them out, except
    /// for a canvas.
    /// </summary>
    private static bool HasScope(SceneObject sceneObject)
    {
        var components = sceneObject.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is DrawingScope) return true;
        return false;
    }

    /// <summary>The drawing scopes of an object.</summary>
    private readonly struct Scopes
    {
        public readonly Group? Group;
        public readonly ClipBox? Clip;
        public readonly Mask? Mask;
        public readonly Blur? Blur;
        public readonly PaintCache? Cache;
        public readonly Perspective? Perspective;
        public readonly Canvas? Canvas;

        /// <summary>
        /// If an object has several running scopes of the same kind, the last one counts.
        /// </summary>
        public Scopes(SceneObject sceneObject)
        {
            var components = sceneObject.Components;
            for (var i = 0; i < components.Count; i++)
            {
                // A disabled canvas still separates its tree.
                if (components[i] is Canvas { IsDestroyed: false } canvas) Canvas = canvas;
                if (!components[i].IsRunning) continue;
                switch (components[i])
                {
                    case Group group: Group = group; break;
                    case ClipBox clip: Clip = clip; break;
                    case Mask mask: Mask = mask; break;
                    case Blur blur: Blur = blur; break;
                    case PaintCache cache: Cache = cache; break;
                    case Perspective perspective: Perspective = perspective; break;
                }
            }
        }
    }

    /// <summary>
    /// An object to draw later. Without a drawable, the entry stands for the whole tree below the
    /// object.
    /// </summary>
    private readonly record struct Seen(
        Drawable? Drawable, SceneObject Object, int SortingLayer, int Order, float Depth, int Arrived, float Opacity, bool IsPage)
    {
        /// <summary>
        /// Lower sorting layers come first, then lower orders, then greater depths: at equal order,
        /// 700 is drawn before 500. The order of arrival decides ties, because the sort isn't
        /// stable and equal objects could otherwise flicker.
        /// </summary>
        public static readonly Comparison<Seen> BackToFront = static (a, b) =>
            a.SortingLayer != b.SortingLayer ? a.SortingLayer.CompareTo(b.SortingLayer)
            : a.Order != b.Order ? a.Order.CompareTo(b.Order)
            : a.Depth != b.Depth ? b.Depth.CompareTo(a.Depth)
            : a.Arrived.CompareTo(b.Arrived);
    }
}
