using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Vantorial.Engine;

/// <summary>
/// An effect with values for its uniforms and textures. Drawables that share a material all show its changes; use
/// <see cref="Drawable.OwnMaterial"/> to change only one of them.
/// </summary>
public sealed class Material
{
    private readonly float[] _values;
    private readonly Texture[] _textures;

    public Effect Effect { get; }

    /// <summary>Increases with every change.</summary>
    internal int Version { get; private set; }

    public Material(Effect effect)
    {
        Effect = effect;
        _values = [.. effect.Defaults];
        _textures = new Texture[effect.Textures.Count];
        Array.Fill(_textures, new Texture(null, Vector2.Zero, Vector2.One));
    }

    public Material Copy()
    {
        var copy = new Material(Effect);
        _values.CopyTo(copy._values, 0);
        _textures.CopyTo(copy._textures, 0);
        return copy;
    }

    /// <summary>Whether the effect has a uniform or texture of that name.</summary>
    public bool Has(string name) => Effect.Find(name) is not null || FindTexture(name) >= 0;

    /// <typeparam name="T">The type of the uniform: float, int, Color, a vector or a matrix.</typeparam>
    public T Get<T>(string name) where T : unmanaged => MemoryMarshal.Read<T>(MemoryMarshal.AsBytes(Slot<T>(name)));

    /// <inheritdoc cref="Get"/>
    public void Set<T>(string name, T value) where T : unmanaged
    {
        var slot = Slot<T>(name);
        if (MemoryMarshal.Read<T>(MemoryMarshal.AsBytes(slot)).Equals(value)) return;
        MemoryMarshal.Write(MemoryMarshal.AsBytes(slot), value);
        Version++;
    }

    public Picture? GetTexture(string name) => _textures[NeedTexture(name)].Picture;

    /// <summary>Sets a texture. The name "picture" replaces the drawable's own picture.</summary>
    public void SetTexture(string name, Picture? picture) => Change(NeedTexture(name), _textures[NeedTexture(name)] with { Picture = picture });

    /// <summary>Texture coordinates are multiplied with the scale, then the offset is added. The texture repeats at its edges.</summary>
    public Vector2 GetTextureOffset(string name) => _textures[NeedTexture(name)].Offset;
    public void SetTextureOffset(string name, Vector2 offset) => Change(NeedTexture(name), _textures[NeedTexture(name)] with { Offset = offset });
    public Vector2 GetTextureScale(string name) => _textures[NeedTexture(name)].Scale;
    public void SetTextureScale(string name, Vector2 scale) => Change(NeedTexture(name), _textures[NeedTexture(name)] with { Scale = scale });

    internal ReadOnlySpan<float> Values => _values;
    internal ReadOnlySpan<Texture> Textures => _textures;

    internal void SetFrame(float time, Vector2 size)
    {
        if (Effect.TimeAt >= 0) _values[Effect.TimeAt] = time;
        if (Effect.SizeAt >= 0) (_values[Effect.SizeAt], _values[Effect.SizeAt + 1]) = (size.X, size.Y);
    }

    private Span<float> Slot<T>(string name) where T : unmanaged
    {
        if (Effect.Find(name) is not { } uniform)
            throw new ArgumentException(
                $"the effect {Effect.Name} has no value \"{name}\"; it has {string.Join(", ", Effect.Uniforms.Select(known => known.Name))}");
        if (Unsafe.SizeOf<T>() != uniform.Count * sizeof(float) || uniform.IsInteger != (typeof(T) == typeof(int)))
            throw new ArgumentException(
                $"\"{name}\" of the effect {Effect.Name} is not a {typeof(T).Name}: it takes {uniform.Count} {(uniform.IsInteger ? "int" : "float")}");
        return _values.AsSpan(uniform.At, uniform.Count);
    }

    private void Change(int texture, Texture value)
    {
        if (_textures[texture] == value) return;
        _textures[texture] = value;
        Version++;
    }

    private int NeedTexture(string name) =>
        FindTexture(name) is >= 0 and var found ? found : throw new ArgumentException($"the effect {Effect.Name} has no picture \"{name}\"");

    private int FindTexture(string name)
    {
        for (var i = 0; i < Effect.Textures.Count; i++)
            if (Effect.Textures[i] == name) return i;
        return -1;
    }

    internal readonly record struct Texture(Picture? Picture, Vector2 Offset, Vector2 Scale);
}
