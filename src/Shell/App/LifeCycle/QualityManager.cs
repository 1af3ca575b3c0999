using System.Text.RegularExpressions;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>How much the game asks of the machine: the configuration knows machines by what they call themselves.</summary>
public sealed class QualityManager : Singleton<QualityManager>
{
    public const string HIGH_RESOLUTION_KEY = "HIGH_RESOLUTION_KEY";

    /// <summary>Rules come from outside; none may take longer.</summary>
    private static readonly TimeSpan MatchTime = TimeSpan.FromMilliseconds(50);

    /// <summary>So wide, in pixels, the page is painted at most when the player wants it quick.</summary>
    private const int WidestLowered = 540;

    private bool _highResolution, _allowDOF, _combatAmbientFX;
    private bool _pendingAdjustScreenResolution = true;

    /// <summary>The player's choice, from the next screen on.</summary>
    public bool HighResolution
    {
        get => _highResolution;
        set
        {
            if (_highResolution == value) return;
            _highResolution = value;
            World.Service<StoredSettings>().Set(HIGH_RESOLUTION_KEY, value ? 1 : 0);
            _pendingAdjustScreenResolution = true;
        }
    }

    public bool UseDepthOfField => _allowDOF && _highResolution;
    public bool CombatAmbientFX => _highResolution || _combatAmbientFX;

    /// <summary>After so many screens, what nobody uses any more is let go; 0 for never.</summary>
    public int SceneTransitionUnloadAssetThreshold { get; private set; }

    public static bool ApplyQualityChoice(QualitySettingChoice choice, bool current) => choice switch
    {
        QualitySettingChoice.On => true,
        QualitySettingChoice.Off => false,
        _ => current,
    };

    /// <summary>Between two screens nobody sees the picture change its grain.</summary>
    public void AdjustScreenResolution()
    {
        if (!_pendingAdjustScreenResolution) return;
        _pendingAdjustScreenResolution = false;
        var screen = World.Screen;
        var (width, height) = (screen.Width / screen.Sharpness, screen.Height / screen.Sharpness);
        screen.Sharpness = _highResolution ? 1 : Math.Min(1, LoweredWidth((int)width) / width);
        if (!_highResolution) World.Log.Info($"QualityManager: reduced screen resolution to {width * screen.Sharpness:0}x{height * screen.Sharpness:0}");
    }

    private static int LoweredWidth(int width) => Math.Min(width / 6 + 360, WidestLowered);

    protected override void OnCreated()
    {
        var device = World.Service<Device>();
        var memory = device.MemoryTotal >> 20;
        var identifier = $"device: {device.Model} os: {Environment.OSVersion} graphics: {device.Graphics} graphics-version: - memory: {memory} isLowRamDevice: {MemoryUtil.IsLowRamDevice()}";
        World.Log.Info($"QualityManager identifier '{identifier}'");
        var byDefault = false;
        // Later rules count more.
        foreach (var setting in ConfigManager.Data?.QualitySettingsAndroid ?? [])
        {
            if (!Regex.IsMatch(identifier, setting.MatchExpression, RegexOptions.IgnoreCase, MatchTime)) continue;
            byDefault = ApplyQualityChoice(setting.DefaultHighResolution, byDefault);
            _allowDOF = ApplyQualityChoice(setting.AllowDOF, _allowDOF);
            _combatAmbientFX = ApplyQualityChoice(setting.CombatAmbientFX, _combatAmbientFX);
            if (setting.SceneTransitionUnloadAssetThreshold > 0) SceneTransitionUnloadAssetThreshold = setting.SceneTransitionUnloadAssetThreshold;
        }
        _highResolution = World.Service<StoredSettings>().GetInt(HIGH_RESOLUTION_KEY, byDefault ? 1 : 0) > 0;
    }
}
