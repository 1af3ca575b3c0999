using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it open a message. Works in any view.</summary>
public sealed class PopupMessagePresentWidget : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.PopupMessage)] public string PopupMessageId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.GetOrAdd<DarkenButton>().Setup(OnButtonPressed, view.Value(PopupMessageId));

    public void OnButtonPressed(object? param)
    {
        var id = (string)param!;
        Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", $"{Scene.PopupMessageModal}", id);
        NavigationUtil.LeaveModal(this);
        ModalManager.Instance.PushModal(new PopupMessageModalModel(id));
    }
}
