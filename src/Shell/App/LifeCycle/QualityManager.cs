using System.Text.RegularExpressions;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Chooses the quality settings for this machine. The configuration matches machines by their model name.
/// </summary>
public sealed class QualityManager : Singleton<QualityManager>
{
    public const string HIGH_RESOLUTION_KEY = "HIGH_RESOLUTION_KEY";

    /// <summary>The largest render width in pixels at lowered resolution.</summary>
    private const int MaxLoweredWidth = 540;

    private bool _highResolution, _allowDOF, _combatAmbientFX;

    /// <summary>The player's choice. Takes effect at the next screen change.</summary>
    public bool HighResolution
    {
        get => _highResolution;
        set
        {
            if (_highResolution == value) return;
            _highResolution = value;
            World.Service<StoredSettings>().Set(HIGH_RESOLUTION_KEY, value ? 1 : 0);
        }
    }

    public bool UseDepthOfField => _allowDOF && _highResolution;
    public bool CombatAmbientFX => _highResolution || _combatAmbientFX;

    /// <summary>The number of screen changes after which unused assets are unloaded; 0 for never.</summary>
    public int SceneTransitionUnloadAssetThreshold { get; private set; }

    public static bool ApplyQualityChoice(QualitySettingChoice choice, bool current) => choice switch
    {
        QualitySettingChoice.On => true,
        QualitySettingChoice.Off => false,
        _ => current,
    };

    /// <summary>
    /// Applies the player's choice to the current size of the window. Called between two screens, so that the change of resolution is not
    /// visible.
    /// </summary>
    public void AdjustScreenResolution()
    {
        var screen = World.Screen;
        var (width, height) = (screen.Width / screen.Sharpness, screen.Height / screen.Sharpness);
        var renderWidth = _highResolution ? width : Math.Min(width, LoweredWidth((int)width));
        // Widths are rounded to pixels, and each change of the scale renders all pictures anew.
        if (Math.Abs(renderWidth - screen.Width) <= 1) return;
        screen.Sharpness = renderWidth / width;
        if (!_highResolution) World.Log.Info($"QualityManager: reduced screen resolution to {renderWidth:0}x{height * screen.Sharpness:0}");
    }

    private static int LoweredWidth(int width) => Math.Min(width / 6 + 360, MaxLoweredWidth);

    protected override void OnCreated()
    {
        var device = World.Service<Device>();
        var memory = device.MemoryTotal >> 20;
        var identifier = $"device: {device.Model} os: {Environment.OSVersion} graphics: {device.Graphics} graphics-version: - memory: {memory} isLowRamDevice: "
            + $"{MemoryUtil.IsLowRamDevice()}";
        World.Log.Info($"QualityManager identifier '{identifier}'");
        var byDefault = false;
        // Later rules override earlier ones.
        foreach (var setting in ConfigManager.Data?.QualitySettingsAndroid ?? [])
        {
            if (!ConfigPattern.Matches(setting.MatchExpression, identifier, RegexOptions.IgnoreCase)) continue;
            World.Log.Info($"QualityManager matched '{setting.MatchExpression}' DefaultHighResolution: {setting.DefaultHighResolution} "
                + $"AllowDOF: {setting.AllowDOF} CombatAmbientFX: {setting.CombatAmbientFX}, "
                + $"SceneTransitionUnloadAssetThreshold: {setting.SceneTransitionUnloadAssetThreshold}");
            byDefault = ApplyQualityChoice(setting.DefaultHighResolution, byDefault);
            _allowDOF = ApplyQualityChoice(setting.AllowDOF, _allowDOF);
            _combatAmbientFX = ApplyQualityChoice(setting.CombatAmbientFX, _combatAmbientFX);
            if (setting.SceneTransitionUnloadAssetThreshold > 0) SceneTransitionUnloadAssetThreshold = setting.SceneTransitionUnloadAssetThreshold;
        }
        _highResolution = World.Service<StoredSettings>().GetInt(HIGH_RESOLUTION_KEY, byDefault ? 1 : 0) > 0;
    }
}
