using Vantorial.Engine;

namespace QV.Tests.Nav;

/// <summary>A game without a server, in which tests open screens, modals and popups.</summary>
public abstract class LayerTest : TestWorld
{
    protected static SceneManager Screens => SceneManager.Instance;
    protected static ModalManager Modals => ModalManager.Instance;
    protected static PopupManager Popups => PopupManager.Instance;
    protected static ChromeController Chrome => ChromeManager.Instance.Chrome;

    protected void Start()
    {
        Screens.PushScene(new SamplePlaceModel(Scene.MainMenu));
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
