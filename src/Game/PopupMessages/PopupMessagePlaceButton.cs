namespace QV;

/// <summary>Opens another screen. Closes this message and all queued ones.</summary>
public abstract class PopupMessagePlaceButton : PopupMessageButton
{
    /// <returns>Null if there is none; the button does nothing then.</returns>
    protected abstract SceneModel? PlaceOf(string subject);

    protected override void Press(string subject)
    {
        if (PlaceOf(subject) is not { } place) return;
        // The details of a modal are those of the screen below it.
        LogNavigationTo($"{place.Scene}", place.IsModal ? "" : place.AnalyticsDetails);
        NavigationUtil.CloseModals();
        NavigationUtil.Open(place);
    }
}
