using Vantorial.Engine;

namespace QV;

/// <summary>A toast about a raid boss, with a portrait and an optional button.</summary>
public sealed class RaidBossToastInfo : ToastInfo
{
    public string? PortraitAssetPath { get; init; }
    public string? PortraitBundleId { get; init; }
    public Picture? PortraitSprite { get; set; }
    public string? ButtonText { get; init; }
    public Action<object?>? ButtonCallback { get; init; }
    public object? ButtonParam { get; init; }
    public bool ShowButton { get; init; }
    public override bool IsCustom => true;
}
