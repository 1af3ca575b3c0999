namespace QV;

/// <summary>Leads to the place that the letter's layout names.</summary>
public sealed class InboxMessageSceneLocationButton : InboxMessageButton
{
    protected override void Close()
    {
        NavigationUtil.LeaveModal(this);
        if (NavigationUtil.ModelForSceneLocation(Layout?.SceneLocation ?? "", AnalyticsFromScene, AnalyticsFromInfo ?? "") is { } model) NavigationUtil.Open(model);
    }
}
