using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it equip a skin.</summary>
public sealed class TemplateButtonEquipSkin : TemplateAssetElement, IStaticLocalizer
{
    private const float UsualDelay = 2, DelayWithoutEffect = 0.01f;

    private static readonly LocalizedString SettingSkin = LocalizedString.CreateString("Setting Skin...");

    private AssetLoader? _loader;

    [Set, TemplateSymbol(TemplateSymbolType.StringPrimitive)] public string SkinId { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.StringPrimitive)] public string HeroId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _loader = assetLoader;
        var (skinId, heroId) = (view.Value(SkinId), view.Value(HeroId));
        Object.Need<DarkenButton>().Setup(_ => PerformEquipSkin(heroId, skinId));
    }

    private void PerformEquipSkin(string heroId, string skinId)
    {
        if (ProfileManager.Player.Heroes?.GetValueOrDefault(heroId) is not { } hero) return;
        var hasEffect = PerformEquipAnimation(new(hero.Clone(), hero.Skin ?? ProfileConstants.NoSkin, skinId));
        // The template may be gone before the response arrives.
        var chrome = ChromeManager.Instance;
        chrome.SpinnerWaitForRoutine(chrome.StartRoutine(WaitForSkinSync(SkinUtil.SyncServer(heroId, skinId))),
            hasEffect ? UsualDelay : DelayWithoutEffect, $"{SettingSkin}");
    }

    /// <returns>Whether the skin has an effect.</returns>
    private bool PerformEquipAnimation(SkinEquipGroup change)
    {
        var skin = Data.Skins.GetValueOrDefault(change.NewSkinId);
        var assetId = skin is null ? Data.SkinSettings!.DefaultSkinEquipFxAssetId : skin.EquipFxAssetId;
        if (string.IsNullOrEmpty(assetId) || SceneManager.Instance.SceneController is not { } screen) return false;
        var effect = _loader.NeedAsset<ObjectTemplate>(assetId).Make(screen.SceneObject);
        if (effect.Get<TemplateSkinEquipFxView>() is { } view) view.Setup(change, _loader, skin?.EquipFxTemplateIds ?? []);
        return true;
    }

    private static IEnumerator WaitForSkinSync(ThriftServer.Response<SkinEquipResponse> response)
    {
        using (BlockableEventSystem.Instance.SceneInputBlocker()) yield return response;
        SceneManager.Instance.RefreshCurrentScene();
    }
}
