using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Plays a view's own music. The next screen restores the default.</summary>
public sealed class TemplateAssetMusic : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.String)] public string MusicAssetId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        AudioManager.Instance.PlayAudio(AudioManager.PlayAudioSetting.DefaultFadeAudioSetting(), view.Value(MusicAssetId));
}
