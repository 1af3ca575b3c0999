using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class SocialLinkCardImage : SocialLinkCardElement
{
    public override void Setup(SocialLink? socialLink, Component source) =>
        Object.GetOrAdd<AsyncImage>().Setup(ConfigManager.Data.Assets.GetValueOrDefault(socialLink?.ImageAssetId ?? ""));
}
