using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a grid of pins, and changes the values of its material, immediately or over time.</summary>
public sealed class QMesh : Mesh
{
    private readonly Dictionary<string, object> _initialMaterialProperties = [];

    public PinMeshData? PinMeshData { get; private set; }

    /// <summary>The texture coordinates of the back. The material draws with those of the front, <see cref="Mesh.Uv"/>.</summary>
    public Vector2[] UvBacks { get; private set; } = [];

    /// <summary>The values that the material gets as soon as there is a mesh.</summary>
    public IReadOnlyDictionary<string, object> InitialMaterialProperties => _initialMaterialProperties;

    private bool HasRenderer => PinMeshData is not null && Material is not null;

    /// <summary>Sets the data. Only the first call has an effect.</summary>
    public void ConfigureWithMeshData(PinMeshData data)
    {
        if (PinMeshData is not null) return;
        PinMeshData = data;
        (Uv, UvBacks, Triangles, Vertices) = (data.UvColor, data.UvBacks, data.Triangles, data.Vertices);
        if (Material is null) return;
        foreach (var name in _initialMaterialProperties.Keys) Initialize(name);
    }

    public PinMeshData? CloneMeshData() => PinMeshData is { } data ? new(data) : null;

    /// <summary>Takes the texture coordinates of the front from the data.</summary>
    public void CommitUVGems() => Uv = PinMeshData?.UvColor ?? [];

    /// <summary>Takes the texture coordinates of the back from the data.</summary>
    public void CommitUVBacks() => UvBacks = PinMeshData?.UvBacks ?? [];

    // --- Material

    public void SetInitialMaterialFloat(string name, float value) => SetInitial(name, value);
    public void SetInitialMaterialColor(string name, Color value) => SetInitial(name, value);
    public void SetInitialMaterialVector(string name, Vector4 value) => SetInitial(name, value);
    public void SetInitialMaterialMatrix(string name, Matrix4x4 value) => SetInitial(name, value);

    /// <summary>Returns an initial value, or the default if there is none of that type.</summary>
    public T GetMaterialProp<T>(string name) where T : struct => _initialMaterialProperties.GetValueOrDefault(name) is T value ? value : default;

    public void SetMaterialFloat(string name, float value) => Set(name, value);
    public void SetMaterialColor(string name, Color value) => Set(name, value);
    public Color GetMaterialColor(string name) => HasRenderer ? OwnMaterial.Get<Color>(name) : Color.Black;

    /// <param name="delay">In seconds, like the duration.</param>
    public void AnimateLerp(string name, float src, float tgt, float delay, float duration)
    {
        if (HasRenderer) StartRoutine(AnimateMaterialFloat(name, src, tgt, delay, duration));
    }

    private void SetInitial(string name, object value)
    {
        _initialMaterialProperties[name] = value;
        if (HasRenderer) Initialize(name);
    }

    private void Initialize(string name)
    {
        switch (_initialMaterialProperties[name])
        {
            case float number: Set(name, number); break;
            case Color color: Set(name, color); break;
            case Vector4 vector: Set(name, vector); break;
            case Matrix4x4 matrix: Set(name, matrix == default ? Matrix4x4.Identity : matrix); break;
        }
    }

    private void Set<T>(string name, T value) where T : unmanaged
    {
        if (HasRenderer) OwnMaterial.Set(name, value);
    }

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
