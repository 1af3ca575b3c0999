using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Carries the battle's cameras from stop to stop, as if somebody walked there with them, and turns them to what is worth
/// a closer look. The clip player beside it plays the sway of the steps, in time with the way and not with the clock.
/// </summary>
public sealed class Dolly : Component, ILateUpdate
{
    private readonly List<View> _views = [];
    private ClipPlayer? _walkAnimation;
    private BattleEnvironmentManager? _environment;

    /// <summary>Where it is on the way; below 0 it is nowhere, and stays where it was put.</summary>
    private float _progress = -1, _lastProgress = -1;

    /// <summary>Seconds before it sets out, where that is asked for.</summary>
    [Set] public float WalkDelay { get; set; } = 1;

    /// <summary>Seconds in which the sway begins, and in which it ends.</summary>
    [Set] public float WalkBlendInTime { get; set; } = 0.1f;
    [Set] public float WalkBlendOutTime { get; set; } = 0.25f;

    /// <summary>From the seconds of a walk to the part of the way that is done. A stop may have its own.</summary>
    [Set] public Curve WalkAcceleration { get; set; } = Curve.Between(0, 0, 2, 1);

    /// <summary>In degrees, when it is as close as it gets.</summary>
    [Set] public float ZoomedFov { get; set; } = 10;

    /// <summary>
    /// How much its cameras see from one side to the other, in units, at <see cref="StageData.EyeDistance"/>. 0 leaves them as
    /// they are.
    /// </summary>
    [Set] public float ViewWidth { get; set; }

    public float WalkTimePerSegment => WalkAcceleration.Length;

    /// <summary>How it sways while it walks.</summary>
    public AnimationClip? WalkAnimation
    {
        get => _walkAnimation.Live()?.Clip;
        set
        {
            if (_walkAnimation.Live() is { } player) player.Clip = value;
        }
    }

    private BattleEnvironmentManager? Environment => _environment.Live() ?? (_environment = FindEnvironment());

    /// <summary>Goes to a stop: at once, or on foot from the one before it.</summary>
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

    /// <summary>The whole part is the stop that it left, the rest the part of the time to the next one.</summary>
    public void SetWalkProgress(float progress) => _progress = progress;

    public Vector3 GetPositionAt(float progress) => Environment.Live()?.GetCameraPositionAt(progress) ?? Vector3.Zero;

    /// <summary>Brings the cameras' view to its width. Call it when the shape of their viewports may have changed.</summary>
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

    /// <summary>Turns all cameras to a place in the world and narrows their view.</summary>
    /// <param name="progress">0 is the usual view, 1 the closest.</param>
    public void ZoomOn(Vector3 worldPosition, float progress)
    {
        foreach (var view in _views)
        {
            if (view.Camera.Live() is not { } camera) continue;
            camera.Transform.LookAt(worldPosition);
            camera.Transform.LocalRotation = Quaternion.Slerp(view.Rotation, camera.Transform.LocalRotation, Math.Clamp(progress, 0, 1));
            camera.FieldOfView = Util.Lerp(view.FieldOfView, ZoomedFov, progress);
        }
    }

    /// <summary>0 to 1, from the usual focus to that on one enemy.</summary>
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
        // The steps and the way both turn it, beginning from here.
        Transform.LocalRotation = Quaternion.Identity;
        Sway(player, part);
        environment.GetCameraRotationAt(Transform, stop + part);
    }

    protected override void OnCreated() => _walkAnimation = Get<ClipPlayer>();

    protected override void OnFirstFrame()
    {
        foreach (var camera in Object.GetAllBelow<Camera>()) _views.Add(new(camera));
        FitWidth();
        // Where there is no configuration, nobody knows that the machine is too slow for it.
        if (ConfigManager.Data is null || QualityManager.Instance.UseDepthOfField) return;
        foreach (var blur in Object.GetAllBelow<DepthOfField>(inactiveToo: true)) blur.Destroy();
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
            if (scene.Root.GetBelow<BattleEnvironmentManager>() is { } found) return found;
        return null;
    }

    /// <summary>How a camera looked before anything was worth a closer look.</summary>
    private sealed class View(Camera camera)
    {
        public Camera Camera => camera;
        public Quaternion Rotation { get; } = camera.Transform.LocalRotation;
        public float FieldOfView { get; set; } = camera.FieldOfView;
        public float Aspect { get; set; }
    }
}
