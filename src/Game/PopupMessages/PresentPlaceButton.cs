using Vantorial.Engine;

namespace QV;

/// <summary>The base of template buttons that always open the same screen and need no symbols.</summary>
public abstract class PresentPlaceButton : Component
{
    /// <summary>The screen that contains the button, for the history of presses.</summary>
    [Set] public Scene FromScreen { get; set; }
    [Set] public string FromScreenInfo { get; set; } = "";

    protected abstract string SceneLocation { get; }

    protected override void OnCreated() => Object.Need<DarkenButton>().Setup(OnButtonPressed);

    public void OnButtonPressed(object? param)
    {
        if (NavigationUtil.ModelForSceneLocation(SceneLocation) is not { } place) return;
        if (Object.GetAbove<IModalController>() is not null) ModalManager.Instance.PopModal();
        Analytics.Instance.NavigationButtonPress($"{FromScreen}", FromScreenInfo, $"{place.Scene}", place.AnalyticsDetails);
        NavigationUtil.Open(place);
    }
}
