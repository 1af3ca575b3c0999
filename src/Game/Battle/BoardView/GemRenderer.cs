using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The view of one gem. It is a child of the gem's tile, so its local position is its offset in tiles.
/// Effects that are attached to it follow it.
/// </summary>
public sealed partial class GemRenderer : PoolableObject, ILateUpdate
{
    private readonly List<Drawable> _rends = [];
    private Vector3 _appliedSkew;

    public GemBoardRenderer? BoardRenderer { get; set; }

    /// <summary>Null for copies in effects, and after the gem has left the board.</summary>
    public BoardGem? Gem { get; set; }

    public Camera? RenderCamera { get; set; }

    public GemAnimation GemAnimation { get; set; }

    /// <summary>The speed in tiles/s while falling. While swapping, the movement in the last 1/60 s in world units.</summary>
    public Vector3 Velocity { get; set; }

    /// <summary>The delay in seconds before the gem drops out of the board.</summary>
    public float DropWait { get; set; }

    /// <summary>The minimum lift of a held gem towards the camera, in world units.</summary>
    [Set] public float ZFudge { get; set; } = 0.1f;

    /// <summary>The maximum additional lift.</summary>
    [Set] public float ZFactor { get; set; } = 100;

    /// <summary>0 if the held gem resists near its tile, 1 if it exactly follows the finger.</summary>
    [Set] public float ZAcceleration { get; set; } = 0.5f;

    /// <summary>The affinity and rank of the gem when the view was created.</summary>
    public AffinityID Affinity { get; set; }
    public int Rank { get; set; }

    public Animator? Animator { get; private set; }
    public GemPicture? Picture { get; private set; }

    /// <summary>An offset that clips animate; see <see cref="SkewPosition"/>.</summary>
    [Set] public Vector3 Skew { get; set; }

    /// <summary>The last colour that was set for the whole view.</summary>
    public Color Color { get; private set; } = Color.White;

    public float Fade { get; private set; } = 1;

    public bool IsAnimating => GemAnimation != GemAnimation.None;

    /// <summary>Also true while a finger holds it.</summary>
    public bool IsFloating => (GemAnimation & GemAnimation.Floating) != 0;

    /// <summary>
    /// A local position with X and Y on the tile's plane. Closer to the camera, the gem appears at the same
    /// position on the screen, but larger.
    /// </summary>
    public Vector3 SkewPosition
    {
        get
        {
            if (RenderCamera.Live() is not { } camera || Object.Parent is not { } tile) return Transform.LocalPosition;
            var depth = camera.Transform.ToLocal(tile.Transform.Position).Z;
            var at = camera.Transform.ToLocal(Transform.Position);
            return tile.Transform.ToLocal(camera.Transform.ToWorld(new(at.X * depth / at.Z, at.Y * depth / at.Z, at.Z)));
        }
        set
        {
            if (RenderCamera.Live() is not { } camera || Object.Parent is not { } tile) return;
            var depth = camera.Transform.ToLocal(tile.Transform.Position).Z;
            var at = camera.Transform.ToLocal(tile.Transform.ToWorld(value));
            Transform.Position = camera.Transform.ToWorld(new(at.X * at.Z / depth, at.Y * at.Z / depth, at.Z));
        }
    }

    /// <summary>Finds the parts of the view.</summary>
    public void PrepareView()
    {
        _rends.Clear();
        Object.CollectBelow(_rends);
        (Animator, Picture) = (Get<Animator>(), Object.GetBelow<GemPicture>());
    }

    /// <summary>Colours the gem, and the pictures and texts of its effects.</summary>
    public void SetColor(Color color)
    {
        (Color, Fade) = (color, color.A);
        foreach (var drawable in _rends)
            if (drawable.IsAlive()) drawable.Color = color;
        ForEachEffectPicture(static (drawable, color) => drawable.Color = color, color);
    }

    public void SetAlpha(float alpha)
    {
        if (Fade == alpha) return;
        Fade = alpha;
        foreach (var drawable in _rends)
            if (drawable.IsAlive()) drawable.Color = drawable.Color.WithAlpha(alpha);
        ForEachEffectPicture(static (drawable, color) => drawable.Color = drawable.Color.WithAlpha(color.A), Color.White.WithAlpha(alpha));
    }

    /// <summary>Runs after clips have changed <see cref="Skew"/>.</summary>
    public void LateUpdate()
    {
        if (Skew == _appliedSkew) return;
        _appliedSkew = Skew;
        SkewPosition = Skew;
    }

    public override void ResetForPool()
    {
        DestroyVFX();
        Gem = null;
        GemAnimation = GemAnimation.None;
        Velocity = Vector3.Zero;
        DropWait = 0;
        if (Animator.Live() is { } animator)
        {
            animator.Enabled = false;
            animator.Graph = null;
        }
        Transform.LocalScale = Vector3.One;
        SetAlpha(1);
        if (Original.Live() is { } template) RemoveAddedComponents(template);
    }

    protected override void OnFirstFrame() => PrepareView();

    /// <summary>Components that were added during use are removed before the view returns to its pool.</summary>
    private void RemoveAddedComponents(SceneObject template)
    {
        for (var i = Object.Components.Count - 1; i >= 0; i--)
        {
            var component = Object.Components[i];
            if (!component.IsAlive() || Has(template, component.GetType())) continue;
            component.Enabled = false;
            component.Destroy();
        }

        static bool Has(SceneObject template, Type type)
        {
            for (var i = 0; i < template.Components.Count; i++)
                if (template.Components[i].GetType() == type) return true;
            return false;
        }
    }
}
