namespace QV;

/// <summary>Leads to the place that the letter's layout names.</summary>
public sealed class InboxMessageSceneLocationButton : InboxMessageButton
{
    protected override void Close()
    {
        NavigationUtil.LeaveModal(this);
        var location = Layout?.SceneLocation ?? "";
        if (NavigationUtil.ModelForSceneLocation(location, AnalyticsFromScene, AnalyticsFromInfo ?? "") is not { } model) return;
        if (model.IsModal) Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", $"{model.Scene}", location);
        NavigationUtil.Open(model);
    }
}
