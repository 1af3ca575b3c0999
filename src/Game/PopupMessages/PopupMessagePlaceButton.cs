namespace QV;

/// <summary>Opens another screen. Closes this message and all queued ones.</summary>
public abstract class PopupMessagePlaceButton : PopupMessageButton
{
    /// <returns>Null if there is none; the button does nothing then.</returns>
    protected abstract SceneModel? PlaceOf(string subject);

    protected override void Press(string subject)
    {
        if (PlaceOf(subject) is not { } place) return;
        LogNavigationTo($"{place.Scene}", place.AnalyticsDetails);
        NavigationUtil.CloseModals();
        NavigationUtil.Open(place);
    }
}
