using Vantorial.Engine;

namespace QV;

/// <summary>For buttons of templates that always lead to the same place: they need no words for it.</summary>
public abstract class PresentPlaceButton : Component
{
    /// <summary>Where the button is, for the history of presses.</summary>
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
