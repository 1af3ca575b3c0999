namespace QV;

/// <summary>Leads to the place that the letter's layout names.</summary>
public sealed class InboxMessageSceneLocationButton : InboxMessageButton
{
    protected override void Close()
    {
        NavigationUtil.LeaveModal(this);
        var model = NavigationUtil.ModelForSceneLocation(Layout?.SceneLocation ?? "", AnalyticsFromScene, AnalyticsFromInfo ?? "");
        if (model is not null) NavigationUtil.Open(model);
    }
}
