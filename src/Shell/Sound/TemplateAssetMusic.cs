using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A view with a track of its own. The next screen brings the usual one back.</summary>
public sealed class TemplateAssetMusic : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.String)] public string MusicAssetId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        AudioManager.Instance.PlayAudio(AudioManager.PlayAudioSetting.DefaultFadeAudioSetting(), view.Value(MusicAssetId));
}
