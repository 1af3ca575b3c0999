using Vantorial.Engine;

namespace QV;

/// <summary>
/// The lighting and focus settings of one camera, interpolated between two presets by <see cref="RackFocus"/>. Other
/// cameras render the same objects with their own settings.
/// </summary>
public sealed class CameraRenderSettings : Component
{
    private Camera _camera = null!;
    private Color? _previousBackground;

    /// <summary>The background colour.</summary>
    [Set] public Color? Skybox { get; set; }
    [Set] public Color AmbientColor { get; set; } = Color.White;
    [Set] public float AmbientIntensity { get; set; } = 1;

    [Set] public float DofFocalDistance { get; set; }
    [Set] public float DofSmoothness { get; set; }
    [Set] public float DofFocalSize { get; set; }
    [Set] public float DofSpread { get; set; }
    [Set] public float RackDofFocalDistance { get; set; }
    [Set] public float RackDofSmoothness { get; set; }
    [Set] public float RackDofFocalSize { get; set; }
    [Set] public float RackDofSpread { get; set; }

    /// <summary>0 is the first focus, 1 the other one.</summary>
    [Set] public float RackFocus { get; set; }

    protected override void OnEnabled()
    {
        _camera = Object.Need<Camera>();
        _previousBackground = _camera.Background;
        _camera.BeforeCulling += Apply;
    }

    protected override void OnDisabled()
    {
        _camera.BeforeCulling -= Apply;
        (_camera.Light, _camera.Background) = (Color.White, _previousBackground);
    }

    private void Apply(Camera camera)
    {
        camera.Background = Skybox ?? camera.Background;
        camera.Light = (AmbientColor * AmbientIntensity).WithAlpha(1);
        if (camera.Get<DepthOfField>() is not { } focus) return;
        var rack = Math.Clamp(RackFocus, 0, 1);
        focus.FocalDistance = MathF.Max(camera.Near, float.Lerp(DofFocalDistance, RackDofFocalDistance, rack));
        focus.Smoothness = float.Lerp(DofSmoothness, RackDofSmoothness, rack);
        focus.FocalSize = float.Lerp(DofFocalSize, RackDofFocalSize, rack);
        focus.Spread = float.Lerp(DofSpread, RackDofSpread, rack);
    }
}
