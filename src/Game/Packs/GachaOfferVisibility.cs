using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object during some phases of the pack's event. For packs without an event it is always shown.</summary>
public sealed class GachaOfferVisibility : TemplateAssetElement<GachaOffer>
{
    [Set] public bool ShowIfPreview { get; set; }
    [Set] public bool ShowIfMain { get; set; }
    [Set] public bool ShowIfRecap { get; set; }

    public override void Setup(GachaOffer? model, AssetLoader? loader, ITemplateSource view) =>
        Object.Active = (model is null ? null : GachaBuyButton.EventOf(model)?.Phase) switch
        {
            EventPhase.NonEvent => true,
            EventPhase.Preview => ShowIfPreview,
            EventPhase.Main => ShowIfMain,
            EventPhase.Recap => ShowIfRecap,
            _ => false,
        };
}
