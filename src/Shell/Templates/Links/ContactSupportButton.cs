using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it open the support site.</summary>
public sealed class ContactSupportButton : TemplateAssetElement
{
    public enum SupportType { BugReport, HelpCenter }

    [Set] public SupportType Support { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.Need<DarkenButton>().Setup(OnButtonPressed, null, "ContactSupport");

    public void OnButtonPressed(object? _)
    {
        Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", "CustomerSupport", $"{Support}");
        ErrorPopup.OpenSupportUrl(popup: Support == SupportType.BugReport);
    }
}
