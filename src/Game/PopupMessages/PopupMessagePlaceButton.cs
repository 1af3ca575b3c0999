namespace QV;

/// <summary>Leads to another place. The message goes, and all others that wait behind it.</summary>
public abstract class PopupMessagePlaceButton : PopupMessageButton
{
    /// <returns>Null if there is none: then nothing happens.</returns>
    protected abstract SceneModel? PlaceOf(string subject);

    protected override void Press(string subject)
    {
        if (PlaceOf(subject) is not { } place) return;
        LogWayTo($"{place.Scene}", place.AnalyticsDetails);
        NavigationUtil.LeaveModals();
        NavigationUtil.Open(place);
    }
}
