using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Opens a place by its name, such as "Store/Gem".</summary>
public sealed class PopupMessageLocationButton : PopupMessagePlaceButton
{
    [Set, TemplateSymbol(TemplateSymbolType.SceneLocation)] public string SceneLocation { get; set; } = "";

    protected override string Subject => SceneLocation;
    protected override SceneModel? PlaceOf(string subject) => NavigationUtil.ModelForSceneLocation(subject, Scene.PopupMessageModal, MessageId);
}
