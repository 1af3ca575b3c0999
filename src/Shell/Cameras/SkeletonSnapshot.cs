using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Renders a figure to a texture, once on request or in every frame, so that it can be shown on a card, burnt or
/// faded as one image. While the image shows, the figure itself is hidden but keeps animating.
/// </summary>
public sealed class SkeletonSnapshot : Component, ILateUpdate
{
    /// <summary>The layer that objects are moved to while the snapshot is rendered.</summary>
    public const int SnapshotLayer = 31;

    private const string CameraName = "Snapshot Camera";
    private const float MinBoxSize = 0.01f;

    private readonly List<Drawable> _parts = [];
    private Camera? _snapshotCamera;
    private bool _solo, _wasVisible;
    private int _previousLayer;

    /// <summary>By default the figure on the same object.</summary>
    [Set] public Drawable? SourceRenderer { get; set; }

    /// <summary>The object whose bounds define the frame, instead of the source.</summary>
    [Set] public Drawable? BoundsRenderer { get; set; }

    /// <summary>The image or mesh that shows the snapshot. The figure is hidden while it is visible.</summary>
    [Set] public Drawable? TargetRenderer { get; set; }

    /// <summary>A material that gets the snapshot as its picture, for everything that shares it.</summary>
    [Set] public Material? TargetMaterial { get; set; }

    /// <summary>Pixels per world unit.</summary>
    [Set] public float TextureScale { get; set; } = 40;

    /// <summary>The mask of the layers below the source that are included in the bounds.</summary>
    [Set] public int ChildBoundsExpansion { get; set; }

    /// <summary>The object on which the frame is centred, if any.</summary>
    [Set] public SceneObject? CenterOnObject { get; set; }

    [Set] public bool SnapshotEveryFrame { get; set; }

    /// <summary>Whether the figure stays visible beside its image.</summary>
    [Set] public bool RenderRenderer { get; set; }

    [Set] public int MaxTextureSize { get; set; } = 1024;
    [Set] public int MinTextureSize { get; set; } = 1;

    /// <summary>Whether the texture is square with a power-of-two size.</summary>
    [Set] public bool ForceSquarePOT { get; set; }
    [Set] public bool ForceCameraSquare { get; set; }

    /// <summary>The size that the last snapshot covered, in world units.</summary>
    public Vector2 LastSize { get; private set; }

    /// <summary>The last snapshot. It is overwritten by the next one.</summary>
    public RenderTarget? Output { get; private set; }

    public Camera SnapshotCamera => _snapshotCamera.Live() ?? (_snapshotCamera = MakeCamera());

    /// <returns>Null if there is nothing to render.</returns>
    public RenderTarget? GetSnapshot()
    {
        if (!TryFrame()) return null;
        SnapshotCamera.Render();
        return Output;
    }

    public void LateUpdate()
    {
        if (SnapshotEveryFrame) SnapshotCamera.Enabled = TryFrame();
        else if (_snapshotCamera.Live() is { } camera) camera.Enabled = false;
        if (Output is null || !TargetRenderer.IsAlive() || !SourceRenderer.IsAlive()) return;
        if (TargetRenderer is not { IsRunning: true, Visible: true }) SourceRenderer.Visible = true;
        else if (!RenderRenderer) SourceRenderer.Visible = false;
    }

    protected override void OnCreated()
    {
        if (!SourceRenderer.IsAlive()) SourceRenderer = Get<Drawable>();
        // A cloned object already has a copy of its original's camera.
        foreach (var child in Object.Children)
            if (child.Name == CameraName) child.Destroy();
    }

    protected override void OnDisabled()
    {
        if (_snapshotCamera.Live() is { } camera) camera.Enabled = false;
    }

    protected override void OnDestroyed()
    {
        if (TargetRenderer.IsAlive() && SourceRenderer.IsAlive()) SourceRenderer.Visible = true;
        _snapshotCamera.Live()?.Object.Destroy();
        GiveBack();
    }

    private Camera MakeCamera()
    {
        var camera = new SceneObject(CameraName, Object, layout: false).Add(new Camera
        {
            Enabled = false, Orthographic = true, Layers = 1 << SnapshotLayer, Background = Color.Clear, Depth = -1,
        });
        camera.BeforeCulling += _ => PreCamera();
        camera.AfterDrawing += _ => PostCamera();
        return camera;
    }

    /// <summary>Fits the camera and the texture to the bounds of the visible parts.</summary>
    private bool TryFrame()
    {
        if (!SourceRenderer.IsAlive()) return false;
        var (box, camera) = (FindBox(SourceRenderer), SnapshotCamera);
        var size = new Vector2(box.Size.X, box.Size.Y);
        if (ForceCameraSquare) size = new(MathF.Max(size.X, size.Y));
        TakeOutput(SizeTexture(size));

        camera.Transform.Position = box.Center;
        camera.Far = MathF.Max(box.Size.Z, MinBoxSize) / 2;
        camera.Near = -camera.Far;
        camera.OrthographicSize = MathF.Max(size.Y, size.X / camera.Aspect) / 2;
        LastSize = 2 * camera.OrthographicSize * new Vector2(camera.Aspect, 1);
        return true;
    }

    private Box3 FindBox(Drawable source)
    {
        var box = (BoundsRenderer.Live() ?? source).WorldBounds;
        if (ChildBoundsExpansion != 0)
        {
            _parts.Clear();
            source.Object.CollectBelow(_parts);
            foreach (var part in _parts)
                if (part != source && (ChildBoundsExpansion >> part.Object.Layer & 1) != 0) box = box.Union(part.WorldBounds);
        }
        if (!CenterOnObject.IsAlive()) return box;
        var center = CenterOnObject.Transform.Position;
        return new(center, Vector3.Max(Vector3.Abs(box.Max - center), Vector3.Abs(center - box.Min)));
    }

    private (int Width, int Height) SizeTexture(Vector2 size)
    {
        var pixels = size * TextureScale;
        if (pixels.X < 1 || pixels.Y < 1) pixels = Vector2.One;
        var ratio = pixels.X / pixels.Y;
        if (pixels.X > MaxTextureSize) pixels = new(MaxTextureSize, MaxTextureSize / ratio);
        if (pixels.Y > MaxTextureSize) pixels = new(ratio * MaxTextureSize, MaxTextureSize);
        if (pixels.X < MinTextureSize) pixels = new(MinTextureSize, MinTextureSize / ratio);
        if (pixels.Y < MinTextureSize) pixels = new(ratio * MinTextureSize, MinTextureSize);
        if (ForceSquarePOT) pixels = new(MathF.Min(Util.NextPowerOf2((uint)MathF.Max(pixels.X, pixels.Y)), MaxTextureSize));
        return ((int)MathF.Round(pixels.X), (int)MathF.Round(pixels.Y));
    }

    private void TakeOutput((int Width, int Height) size)
    {
        if (Output is { } there && (there.Width, there.Height) == size) return;
        GiveBack();
        SnapshotCamera.Target = Output = World.Renderer.TakeTarget(size.Width, size.Height);
        Show(Output.Picture);
    }

    private void Show(Picture? picture)
    {
        TargetMaterial?.SetTexture("picture", picture);
        switch (TargetRenderer.Live())
        {
            case RawImage image: image.Texture = picture; break;
            case Image image: image.Picture = picture; break;
            case Mesh mesh: mesh.Picture = picture; break;
        }
    }

    private void GiveBack()
    {
        if (Output is not { } output) return;
        Show(null);
        World.Renderer.Release(output);
        Output = null;
    }

    private void PreCamera()
    {
        if (_solo || !SourceRenderer.IsAlive()) return;
        _solo = true;
        (_wasVisible, _previousLayer) = (SourceRenderer.Visible, SourceRenderer.Object.Layer);
        (SourceRenderer.Visible, SourceRenderer.Object.Layer) = (true, SnapshotLayer);
        Object.SendDown("FixTransform");
    }

    private void PostCamera()
    {
        if (!_solo) return;
        _solo = false;
        if (SourceRenderer.IsAlive()) (SourceRenderer.Visible, SourceRenderer.Object.Layer) = (_wasVisible, _previousLayer);
    }
}
