using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class PopupMessageGachaButton : PopupMessagePlaceButton
{
    [Set, TemplateSymbol(TemplateSymbolType.GachaOffer)] public string GachaOfferId { get; set; } = "";

    protected override string Subject => GachaOfferId;
    protected override SceneModel? PlaceOf(string subject) =>
        NavigationUtil.ModelForSceneLocation($"GachaDetails/{subject}", Scene.PopupMessageModal, MessageId);
}
