using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Renders an enemy's card and its figure as one picture while the card burns, so that the figure appears in burnt areas. The
/// picture covers both. Before and afterwards they are rendered normally.
/// </summary>
public sealed class EnemyCardRendererController : Component, ILateUpdate
{
    /// <summary>The margin around both, for glow effects.</summary>
    private const float Margin = 4;

    private RawImage _quad = null!;
    private bool _burns;

    [Set] public required Image Card { get; init; }

    /// <summary>Renders the figure to a picture.</summary>
    [Set] public required SkeletonSnapshot Character { get; init; }

    /// <summary>The effect along the burning edge.</summary>
    public SceneObject? Burn
    {
        get;
        set
        {
            field = value;
            if (value.IsAlive()) value.Active = false;
        }
    }

    private Figure Figure => Character.Object.Need<Figure>();

    public void Configure(Picture? burnMap)
    {
        if (burnMap is not null) _quad.OwnMaterial.SetTexture("burnMap", burnMap);
    }

    /// <summary>The figure doesn't move from now on, so a single picture is enough.</summary>
    public void Begin()
    {
        if (Snapshot() is not { } snapshot) return;
        (_burns, _quad.Visible, Card.Visible) = (true, true, false);
        if (Burn.IsAlive()) Burn.Active = true;
        _quad.Texture = snapshot.Picture;
        _quad.OwnMaterial.SetTexture("card", Card.Picture);
        FixTransform();
        Reveal(0);
    }

    /// <param name="part">0 is the card, 1 the figure.</param>
    public void Reveal(float part)
    {
        _quad.OwnMaterial.Set("gone", part);
        if (Burn.Live() is not { } burn) return;
        var box = _quad.WorldBounds;
        burn.Transform.Position = new(Card.Transform.Position.X, float.Lerp(box.Min.Y, box.Max.Y, part), Transform.Position.Z);
    }

    /// <summary>Removes the card, and renders the figure normally.</summary>
    public void SkipBurn()
    {
        _burns = false;
        _quad.Visible = false;
        Card.Visible = false;
        Figure.Visible = true;
        _quad.Texture = null;
        Character.Enabled = false;
        Burn.Live()?.SendDown("Stop");
    }

    /// <summary>Returns a picture of the figure's current pose, and its size in the world.</summary>
    public (Picture Picture, Vector2 Size)? Snapshot() =>
        Character.GetSnapshot() is { } output ? (output.Picture, Character.LastSize) : null;

    public void LateUpdate()
    {
        if (_burns) FixTransform();
    }

    protected override void OnCreated()
    {
        _quad = Object.Need<RawImage>();
        _quad.Visible = false;
    }

    /// <summary>Places the picture over card and figure, and sets the area of each in the material.</summary>
    private void FixTransform()
    {
        var (card, center, size) = (Card.WorldBounds, Character.SnapshotCamera.Transform.Position, Character.LastSize);
        var figure = new Box3(center, new(size / 2, 0));
        var all = card.Union(figure);
        var scale = Object.Parent!.Transform.WorldScale;
        var place = Object.Rect;
        place.Position = all.Center with { Z = Transform.Position.Z };
        place.SetSize(Axis.Horizontal, all.Size.X / scale.X + 2 * Margin);
        place.SetSize(Axis.Vertical, all.Size.Y / scale.Y + 2 * Margin);
        var quad = _quad.WorldBounds;
        _quad.OwnMaterial.Set("cardArea", PartOf(quad, card));
        _quad.OwnMaterial.Set("figureArea", PartOf(quad, figure));
    }

    /// <summary>Left, bottom, width and height, as parts of the whole.</summary>
    private static Vector4 PartOf(Box3 whole, Box3 part) => new(
        (part.Min.X - whole.Min.X) / whole.Size.X, (part.Min.Y - whole.Min.Y) / whole.Size.Y, part.Size.X / whole.Size.X, part.Size.Y / whole.Size.Y);
}
