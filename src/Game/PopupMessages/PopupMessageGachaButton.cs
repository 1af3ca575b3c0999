using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class PopupMessageGachaButton : PopupMessagePlaceButton
{
    [Set, TemplateSymbol(TemplateSymbolType.GachaOffer)] public string GachaOfferId { get; set; } = "";

    protected override string Subject => GachaOfferId;
    protected override SceneModel? PlaceOf(string subject) => ConfigManager.Data.GachaOffers.GetValueOrDefault(subject)?.FirstValidStepUpOffer is { } pack
        ? NavigationUtil.ModelForSceneLocation($"GachaDetails/{pack.GachaOfferId}", Scene.PopupMessageModal, MessageId) : null;
}
