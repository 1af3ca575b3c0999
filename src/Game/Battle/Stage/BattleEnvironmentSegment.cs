using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A building block of an environment: ground, ceiling and a picture between them, with the stops that belong to it.</summary>
public sealed class BattleEnvironmentSegment : Component
{
    private const string MainTexture = "picture";

    /// <summary>In units.</summary>
    [Set] public float SegmentLength { get; set; }

    [Set] public Drawable? GroundRenderer { get; set; }
    [Set] public Drawable? CeilingRenderer { get; set; }
    [Set] public Image? PlaneRenderer { get; set; }
    [Set] public SceneObject? CameraAnchor { get; set; }
    [Set] public SceneObject? EnemyAnchor { get; set; }

    /// <summary>Sets the materials. Null keeps the present one.</summary>
    public void Setup(Material? ground, Material? ceiling, Material? plane, Picture? planeSprite)
    {
        if (GroundRenderer.IsAlive() && ground is not null) GroundRenderer.Material = ground;
        if (CeilingRenderer.IsAlive() && ceiling is not null) CeilingRenderer.Material = ceiling;
        if (PlaneRenderer.IsAlive() && plane is not null && planeSprite is not null) (PlaneRenderer.Material, PlaneRenderer.Picture) = (plane, planeSprite);
    }

    /// <summary>Sets textures in copies of this segment's materials.</summary>
    /// <param name="count">The number of segments before it, whose pattern it continues.</param>
    /// <param name="target">Gets the materials; by default this segment.</param>
    public void Setup(Picture? groundTexture, Picture? ceilingTexture, Picture? planeTexture, Picture? planeSprite, int count, BattleEnvironmentSegment? target)
    {
        var segment = target.IsAlive() ? target : this;
        segment.Setup(Continue(GroundRenderer, groundTexture, count), Continue(CeilingRenderer, ceilingTexture, count),
            Continue(PlaneRenderer, planeTexture, null), planeSprite);
    }

    public void SetMaterialFloat(string parameter, float value) => PlaneRenderer.Live()?.Material?.Set(parameter, value);

    /// <param name="count">Null leaves the texture where it is.</param>
    private static Material? Continue(Drawable? renderer, Picture? texture, int? count)
    {
        if (renderer.Live()?.Material is not { } material) return null;
        var copy = material.Copy();
        copy.SetTexture(MainTexture, texture);
        if (count is { } before) copy.SetTextureOffset(MainTexture, new Vector2(0, copy.GetTextureScale(MainTexture).Y * before));
        return copy;
    }
}
