using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Moves the battle's cameras from stop to stop with a walking motion, and zooms in on single
/// enemies. The clip player beside it animates the steps, in sync with the distance and not with the clock.
/// </summary>
public sealed class Dolly : Component, ILateUpdate
{
    private readonly List<View> _views = [];
    private ClipPlayer? _walkAnimation;
    private BattleEnvironmentManager? _environment;

    /// <summary>The position on the path. Negative values mean that the dolly is not on the path, and doesn't move.</summary>
    private float _progress = -1, _lastProgress = -1;

    /// <summary>The optional delay of a walk in seconds.</summary>
    [Set] public float WalkDelay { get; set; } = 1;

    /// <summary>The fade-in and fade-out of the swaying, in seconds.</summary>
    [Set] public float WalkBlendInTime { get; set; } = 0.1f;
    [Set] public float WalkBlendOutTime { get; set; } = 0.25f;

    /// <summary>Maps the seconds of a walk to its progress. A stop may have its own curve.</summary>
    [Set] public Curve WalkAcceleration { get; set; } = Curve.Between(0, 0, 2, 1);

    /// <summary>The field of view at the maximum zoom, in degrees.</summary>
    [Set] public float ZoomedFov { get; set; } = 10;

    /// <summary>
    /// The width of the cameras' view in units, at <see cref="StageData.EyeDistance"/>. 0 leaves it
    /// unchanged.
    /// </summary>
    [Set] public float ViewWidth { get; set; }

    public float WalkTimePerSegment => WalkAcceleration.Length;

    /// <summary>The swaying during a walk.</summary>
    public AnimationClip? WalkAnimation
    {
        get => _walkAnimation.Live()?.Clip;
        set
        {
            if (_walkAnimation.Live() is { } player) player.Clip = value;
        }
    }

    private BattleEnvironmentManager? Environment => _environment.Live() ?? (_environment = FindEnvironment());

    /// <summary>Moves to a stop, either immediately or by walking from the previous one.</summary>
    public IEnumerator MoveToSegment(int segment, bool animate, bool delay)
    {
        if (!animate)
        {
            ChooseWalk(segment);
            (_lastProgress, _progress) = (-1, segment);
            LateUpdate();
            yield break;
        }
        if (delay) yield return Wait.Seconds(WalkDelay);
        var progress = segment - 1f;
        ChooseWalk(progress);
        WalkAcceleration = Environment.Live()?.GetCameraAccelAt(progress) ?? WalkAcceleration;
        while (progress < segment)
        {
            _progress = progress;
            yield return null;
            progress += Clock.Delta / MathF.Max(WalkTimePerSegment, 1e-3f);
        }
        _progress = segment;
    }

    /// <summary>The integer part is the last stop, the fraction the progress in time to the next one.</summary>
    public void SetWalkProgress(float progress) => _progress = progress;

    public Vector3 GetPositionAt(float progress) => Environment.Live()?.GetCameraPositionAt(progress) ?? Vector3.Zero;

    /// <summary>Adjusts the cameras' field of view to the width. Call it when the aspect ratio of their viewports may have changed.</summary>
    public void FitWidth()
    {
        if (ViewWidth <= 0) return;
        foreach (var view in _views)
        {
            if (!view.Camera.IsAlive() || view.Camera.Aspect == view.Aspect) continue;
            view.Aspect = view.Camera.Aspect;
            view.FieldOfView = 2 * float.RadiansToDegrees(MathF.Atan(ViewWidth / view.Aspect / 2 / StageData.EyeDistance));
            view.Camera.FieldOfView = view.FieldOfView;
        }
    }

    /// <summary>Turns all cameras to a world position and narrows their field of view.</summary>
    /// <param name="progress">0 is the normal view, 1 the closest.</param>
    public void ZoomOn(Vector3 worldPosition, float progress) => ZoomOn(worldPosition, progress, progress);

    /// <param name="turn">At 1, the position is in the middle of the view.</param>
    public void ZoomOn(Vector3 worldPosition, float progress, float turn)
    {
        foreach (var view in _views)
        {
            if (view.Camera.Live() is not { } camera) continue;
            camera.Transform.LookAt(worldPosition);
            camera.Transform.LocalRotation = Quaternion.Slerp(view.Rotation, camera.Transform.LocalRotation, Math.Clamp(turn, 0, 1));
            camera.FieldOfView = Util.Lerp(view.FieldOfView, ZoomedFov, progress);
        }
    }

    /// <summary>The blend from the normal focus to that on one enemy, from 0 to 1.</summary>
    public void RackFocus(float amount)
    {
        foreach (var settings in Object.GetAllBelow<CameraRenderSettings>()) settings.RackFocus = amount;
    }

    public void LateUpdate()
    {
        if (_progress < 0 || _progress == _lastProgress || _walkAnimation.Live() is not { } player || Environment.Live() is not { } environment) return;
        _lastProgress = _progress;
        var stop = MathF.Floor(_progress);
        var part = WalkAcceleration.At((_progress - stop) * WalkTimePerSegment);
        Transform.Position = environment.GetCameraPositionAt(stop + part);
        // Both the steps and the path rotate it, relative to this.
        Transform.LocalRotation = Quaternion.Identity;
        Sway(player, part);
        environment.GetCameraRotationAt(Transform, stop + part);
    }

    protected override void OnCreated() => _walkAnimation = Get<ClipPlayer>();

    protected override void OnFirstFrame()
    {
        foreach (var camera in Object.GetAllBelow<Camera>()) _views.Add(new(camera));
        FitWidth();
        // Without a configuration, there are no rules for slow machines.
        if (ConfigManager.Data is null || QualityManager.Instance.UseDepthOfField) return;
        foreach (var blur in Object.GetAllBelow<DepthOfField>(inactiveToo: true)) blur.Destroy();
        // While the camera rests, the scenery is drawn from cached bitmaps.
        foreach (var mount in Object.GetAllBelow<BattleCameraMount>(inactiveToo: true)) mount.Drift = false;
    }

    private void Sway(ClipPlayer player, float part)
    {
        if (player.Clip is not { } clip || player[clip.Name] is not { } steps) return;
        var time = part * WalkTimePerSegment;
        steps.Time = part is 0 or 1 ? 0 : time;
        steps.Weight = time < WalkBlendInTime ? time / WalkBlendInTime
            : time > WalkTimePerSegment - WalkBlendOutTime ? (WalkTimePerSegment - time) / WalkBlendOutTime
            : 1;
        steps.Loops = steps.Enabled = true;
        player.Sample();
        steps.Enabled = false;
    }

    private void ChooseWalk(float progress)
    {
        if (_walkAnimation.Live() is { } player) player.Clip = Environment.Live()?.GetCameraWalkAt(progress) ?? player.Clip;
    }

    private BattleEnvironmentManager? FindEnvironment()
    {
        foreach (var scene in World.Scenes)
            if (scene.Root.GetBelow<BattleEnvironmentManager>() is { } manager) return manager;
        return null;
    }

    /// <summary>The state of a camera before zooming.</summary>
    private sealed class View(Camera camera)
    {
        public Camera Camera => camera;
        public Quaternion Rotation { get; } = camera.Transform.LocalRotation;
        public float FieldOfView { get; set; } = camera.FieldOfView;
        public float Aspect { get; set; }
    }
}
