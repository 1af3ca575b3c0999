using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it open the page of a pack, or of the next step if that is sold out.</summary>
public class GachaDetailsNavigationWidget : TemplateButton
{
    private string _id = "";

    [Set, TemplateSymbol(TemplateSymbolType.GachaOffer)] public string GachaOfferId { get; set; } = "";

    /// <summary>Null if all steps are sold out.</summary>
    protected GachaOffer? Offer => Data.GachaOffers.GetValueOrDefault(_id)?.FirstValidStepUpOffer;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _id = view.Value(GachaOfferId);
        base.Setup(assetLoader, view, source);
    }

    public override void OnButtonPressed(object? param)
    {
        if (Offer is not { } offer) return;
        NavigationUtil.LeaveModal(this);
        LogNavigation($"{Scene.GachaDetails}", offer.GachaOfferId);
        var details = new GachaDetailsSceneModel(offer.GachaOfferId);
        details.SetOrigin(AnalyticsFromScene, AnalyticsFromInfo ?? "");
        SceneManager.Instance.PushScene(details);
    }
}
