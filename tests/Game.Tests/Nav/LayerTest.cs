using Vantorial.Engine;

namespace QV.Tests.Nav;

/// <summary>A game without a server, in which tests open screens, modals and popups.</summary>
public abstract class LayerTest : TestWorld
{
    protected static SceneManager Screens => SceneManager.Instance;
    protected static ModalManager Modals => ModalManager.Instance;
    protected static PopupManager Popups => PopupManager.Instance;
    protected static ChromeController Chrome => ChromeManager.Instance.Chrome!;

    /// <summary>A screen that is identified by its details.</summary>
    protected sealed class Place(Scene scene, string details = "") : SceneModel
    {
        public override Scene Scene => scene;
        public override string AnalyticsDetails => details;
        public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
        public override ChromeLayout ChromeLayout => details == "" ? ChromeLayout.GamerHudBar | ChromeLayout.TabButtonsBar : ChromeLayout.NavigationBar;
        public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleOnly;
        public override string NavigationBarContext => scene.ToString();
    }

    protected void Start()
    {
        Screens.PushScene(new Place(Scene.MainMenu));
        Settle();
    }

    protected void Settle() => Driver.Settle();
    protected void Press(string text) => Driver.Press(text);
    protected bool Shows(string text) => Driver.Shows(text);
    protected void TapBeside() => Driver.TapBeside();

    protected DarkenButton ButtonWith(string text) =>
        Below<DarkenButton>().First(button => button.Object.GetBelow<Label>() is { } label && label.Text == text);

    protected IEnumerable<T> Below<T>() where T : class => Driver.Below<T>();
}
