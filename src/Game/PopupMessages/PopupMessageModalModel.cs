namespace QV;

/// <summary>A message of the configuration, over any screen.</summary>
public sealed class PopupMessageModalModel(string popupMessageId) : SceneModel
{
    public string PopupMessageId => popupMessageId;

    public override Scene Scene => Scene.PopupMessageModal;
    public override BackgroundLayout BackgroundLayout => default;
    public override ChromeLayout ChromeLayout => ChromeLayout.None;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.None;
    public override string AnalyticsDetails => popupMessageId;
}
