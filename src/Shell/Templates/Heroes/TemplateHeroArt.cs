using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows a hero when its art is loaded. The hero is determined again whenever the object is enabled.
/// </summary>
public abstract class TemplateHeroArt : TemplateAssetElement
{
    /// <summary>Shown for heroes that the release lacks, such as the leader of somebody who wrote before it.</summary>
    private static readonly HeroAsset Unknown = new() { PortraitAssetPath = "pictures/ui/portrait_unknown" };

    private ITemplateSource? _view;

    /// <summary>The player's leader with its current skin.</summary>
    protected static string? PlayerAvatar
    {
        get
        {
            var card = ProfileManager.Player?.GetSocialBasicInfo();
            return card?.LeaderSkinId is { } skin && !string.IsNullOrWhiteSpace(skin) ? Data.Skins.Need(skin).HeroAssetId : card?.LeaderConfigHeroId;
        }
    }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _view = view;
        Refresh();
    }

    /// <returns>Empty for no hero.</returns>
    protected abstract string? FindHeroAssetId(ITemplateSource view);

    protected abstract void Show(HeroAsset? hero);

    protected override void OnEnabled() => Refresh();

    protected void ShowPortrait(HeroAsset? hero) => Object.GetOrAdd<AsyncImage>().Setup(hero?.BundleId, hero?.GetPortraitAssetPath(), AssetType.HeroPortrait);

    protected void ShowSkeleton(HeroAsset? hero) => Object.GetOrAdd<AsyncSkeleton>().Setup(hero?.BundleId, hero?.GetAnimAssetPath(), AssetType.HeroAnimated);

    protected void ShowAmbientFX(HeroAsset? hero) =>
        Object.GetOrAdd<AsyncAmbientFX>().Setup(hero?.BundleId, hero?.GetAmbientFxAssetPath(), AssetType.HeroAmbientFX);

    private void Refresh()
    {
        if (_view is not null) Show(FindHeroAssetId(_view) is { Length: > 0 } id ? Data.HeroAssets.GetValueOrDefault(id) ?? Unknown : null);
    }
}
