using QV.Config;

namespace QV;

/// <summary>A button on a message.</summary>
public abstract class PopupMessageButton : TemplateAssetElement<PopupMessage>
{
    protected string MessageId { get; private set; } = "";

    /// <summary>The id of the button's target, or a template symbol that contains it.</summary>
    protected virtual string Subject => "";

    /// <summary>The name in the history of presses; by default, the object's name.</summary>
    protected virtual string? AnalyticsName => null;

    public override void Setup(PopupMessage? model, AssetLoader? loader, ITemplateSource view)
    {
        MessageId = model?.PopupMessageId ?? "";
        Object.Need<DarkenButton>().Setup(OnButtonPressed, view.Value(Subject), AnalyticsName);
    }

    public void OnButtonPressed(object? param) => Press((string)param!);

    protected abstract void Press(string subject);

    protected void LogNavigationTo(string screen, string info = "") =>
        Analytics.Instance.NavigationButtonPress($"{Scene.PopupMessageModal}", MessageId, screen, info);
}
