using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Provides the camera's path through the battle's environment. A position on the path is a number: 2.25 is a quarter of the
/// distance from the third stop to the fourth. The path ends at the last stop.
/// </summary>
public sealed class BattleEnvironmentManager : Component
{
    /// <summary>The blur around a focused enemy is the same in all environments.</summary>
    private const float RackDofSpread = 3.5f;

    private IReadOnlyList<CameraRenderSettings> _renderSettings = [];

    [Set] public BattleEnvironment? BattleEnvironment { get; set; }

    public int AnchorCount => Anchors.Count;

    private IReadOnlyList<SceneObject> Anchors => BattleEnvironment.Live()?.CameraAnchors.Live()?.Children ?? [];

    /// <summary>Creates the environment from its asset, below this object.</summary>
    public void Configure(IReadOnlyList<CameraRenderSettings> renderSettings, ObjectTemplate battleEnvironment) =>
        Configure(renderSettings, battleEnvironment.Make(Object).Need<BattleEnvironment>());

    /// <summary>Applies the light of the environment to cameras.</summary>
    public void Configure(IReadOnlyList<CameraRenderSettings> renderSettings, BattleEnvironment battleEnvironment)
    {
        (_renderSettings, BattleEnvironment) = (renderSettings, battleEnvironment);
        foreach (var scenery in battleEnvironment.Object.GetAllBelow<BattleScenery>())
            if (renderSettings is [var first, ..]) scenery.Viewer = first.Transform;
        ReapplyRenderSettings();
    }

    public void ReapplyRenderSettings()
    {
        if (BattleEnvironment.Live() is not { } environment) return;
        foreach (var settings in _renderSettings)
        {
            settings.Skybox = environment.Skybox;
            settings.AmbientColor = environment.AmbientColor;
            settings.AmbientIntensity = environment.AmbientIntensity;
            settings.DofFocalDistance = environment.DofFocalDistance;
            settings.DofSmoothness = environment.DofSmoothness;
            settings.DofFocalSize = environment.DofFocalSize;
            settings.DofSpread = environment.DofSpread;
            settings.RackDofFocalDistance = environment.RackDofFocalDistance;
            settings.RackDofSmoothness = environment.RackDofSmoothness;
            settings.RackDofFocalSize = environment.RackDofFocalSize;
            settings.RackDofSpread = RackDofSpread;
        }
    }

    /// <summary>Returns the position on the path, or the world's origin without a path.</summary>
    public Vector3 GetCameraPositionAt(float progress)
    {
        if (!TryFind(progress, out var from, out var to, out var part)) return Vector3.Zero;
        return from.Get<CameraPath>() is { } path ? path.GetPosition(part) : Vector3.Lerp(from.Transform.Position, to.Transform.Position, part);
    }

    /// <summary>Rotates an object by the rotation of the path, in addition to its own rotation.</summary>
    public void GetCameraRotationAt(Transform camera, float progress)
    {
        if (!TryFind(progress, out var from, out var to, out var part)) return;
        camera.Rotation *= from.Get<CameraPath>() is { } path ? path.GetRotation(part) : Quaternion.Slerp(from.Transform.Rotation, to.Transform.Rotation, part);
    }

    public AnimationClip? GetCameraWalkAt(float progress) => WalkAt(progress)?.WalkAnimation;

    public Curve? GetCameraAccelAt(float progress) => WalkAt(progress)?.WalkAcceleration;

    public SceneObject? GetEnemyAnchor(int index) =>
        BattleEnvironment.Live()?.EnemyAnchors.Live()?.Children is { } anchors && index < anchors.Count ? anchors[index] : null;

    private BattleEnvironmentWalk? WalkAt(float progress) => TryFind(progress, out var from, out _, out _) ? from.Get<BattleEnvironmentWalk>() : null;

    private bool TryFind(float progress, out SceneObject from, out SceneObject to, out float part)
    {
        var (anchors, first, next) = (Anchors, (int)MathF.Floor(progress), (int)MathF.Ceiling(progress));
        (from, to, part) = (null!, null!, progress - first);
        if (next < 0 || next >= anchors.Count) return false;
        (from, to) = (anchors[Math.Max(first, 0)], anchors[next]);
        return true;
    }
}
