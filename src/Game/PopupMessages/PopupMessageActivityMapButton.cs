namespace QV;

public sealed class PopupMessageActivityMapButton : PopupMessagePlaceButton
{
    protected override SceneModel PlaceOf(string subject) => new ActivityMapModel();
}
