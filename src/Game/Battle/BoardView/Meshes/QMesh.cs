using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a grid of pins, and changes the values of its material over time.</summary>
public sealed class QMesh : Mesh
{
    public PinMeshData? PinMeshData { get; private set; }

    /// <summary>Sets the data. Only the first call has an effect.</summary>
    public void ConfigureWithMeshData(PinMeshData data)
    {
        if (PinMeshData is not null) return;
        PinMeshData = data;
        (Uv, Triangles, Vertices) = (data.UvColor, data.Triangles, data.Vertices);
    }

    public PinMeshData? CloneMeshData() => PinMeshData is { } data ? new(data) : null;

    /// <summary>Turns the front to the viewer, or the back.</summary>
    public void CommitUVGems() => Uv = PinMeshData?.UvColor ?? [];
    public void CommitUVBacks() => Uv = PinMeshData?.UvBacks ?? [];

    public void SetMaterialFloat(string name, float value) => OwnMaterial.Set(name, value);
    public void SetMaterialColor(string name, Color value) => OwnMaterial.Set(name, value);
    public Color GetMaterialColor(string name) => Material is null ? Color.Black : Material.Get<Color>(name);

    /// <param name="delay">In seconds, like the duration.</param>
    public void AnimateLerp(string name, float src, float tgt, float delay, float duration) => StartRoutine(AnimateMaterialFloat(name, src, tgt, delay, duration));

    private IEnumerator AnimateMaterialFloat(string name, float src, float tgt, float delay, float duration)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        for (var begin = Clock.Time; Clock.Time - begin < duration;)
        {
            SetMaterialFloat(name, float.Lerp(src, tgt, (float)((Clock.Time - begin) / duration)));
            yield return null;
        }
        SetMaterialFloat(name, tgt);
    }
}
