using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Moves a texture over the drawable beside it, from one rectangle to the next, such as an opening hole or a passing
/// light. Rectangles are fractions of the drawable, from 0 to 1 with Y up.
/// </summary>
public sealed class SlideUV : Component, IUpdate
{
    private Drawable _drawable = null!;

    [Set] public string TextureOffsetScale { get; set; } = "_FadeTex";

    /// <summary>The texture to move, unless the material has one.</summary>
    [Set] public Picture? Texture { get; set; }

    /// <summary>From 0 for the first rectangle to 1 for the last.</summary>
    [Set] public float Progress { get; set; }

    [Set] public Box[] Phases { get; set; } = [];

    /// <summary>The maximum factor by which the texture is shrunk; 0 for no limit.</summary>
    [Set] public float StretchLimit { get; set; } = 16;

    public void Update() => UpdateUVs();

    public void UpdateUVs()
    {
        if (Phases.Length == 0) return;
        var position = Math.Clamp(Progress, 0, 1) * (Phases.Length - 1);
        var first = Math.Min((int)position, Math.Max(Phases.Length - 2, 0));
        var (from, to, part) = (Phases[first], Phases[Math.Min(first + 1, Phases.Length - 1)], position - first);
        var size = Vector2.Lerp(from.Size, to.Size, part);
        var farCorner = Vector2.Lerp(from.Center, to.Center, part) + size / 2;
        var limit = new Vector2(StretchLimit > 0 ? StretchLimit : float.PositiveInfinity);
        var scale = Vector2.Min(Vector2.One / size, limit);
        _drawable.OwnMaterial.SetTextureScale(TextureOffsetScale, scale);
        _drawable.OwnMaterial.SetTextureOffset(TextureOffsetScale, Vector2.One - scale * farCorner);
    }

    protected override void OnCreated()
    {
        _drawable = Object.Need<Drawable>();
        if (Texture is not null) _drawable.OwnMaterial.SetTexture(TextureOffsetScale, Texture);
    }
}
