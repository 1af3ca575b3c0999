using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a pack in any configured view, with the same elements as a <see cref="GachaOfferView"/>, and opens its page.</summary>
public sealed class GachaWidget : TemplateButton
{
    private GachaOffer? _offer;

    [Set, TemplateSymbol(TemplateSymbolType.GachaOffer)] public string GachaOfferId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        base.Setup(assetLoader, view, source);
        _offer = Data.GachaOffers.GetValueOrDefault(view.Value(GachaOfferId))?.FirstValidStepUpOffer;
        foreach (var element in Object.GetAllBelow<TemplateAssetElement<GachaOffer>>(inactiveToo: true)) element.Setup(_offer, assetLoader, view);
    }

    public override void OnButtonPressed(object? param)
    {
        if (_offer is null) return;
        NavigationUtil.LeaveModal(this);
        LogNavigation($"{Scene.GachaDetails}", _offer.GachaOfferId);
        var details = new GachaDetailsSceneModel(_offer.GachaOfferId);
        details.SetOrigin(AnalyticsFromScene, AnalyticsFromInfo ?? "");
        SceneManager.Instance.PushScene(details);
    }
}
