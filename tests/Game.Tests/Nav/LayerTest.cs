using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests.Nav;

/// <summary>A game without a server, whose screens, modals and popups the test plays.</summary>
public abstract class LayerTest : TestWorld
{
    protected static SceneManager Screens => SceneManager.Instance;
    protected static ModalManager Modals => ModalManager.Instance;
    protected static PopupManager Popups => PopupManager.Instance;
    protected static ChromeController Chrome => ChromeManager.Instance.Chrome!;

    /// <summary>A screen that is told apart by its details.</summary>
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

    /// <summary>Until nothing comes or goes any more, and the player may touch something.</summary>
    protected void Settle()
    {
        // Files are read beside the game, and the machine may be busy.
        var end = DateTime.UtcNow.AddSeconds(90);
        for (var i = 0; DateTime.UtcNow < end; i++)
        {
            Frames();
            var moves = Screens.ProcessingPendingSceneRecords || Modals.IsMoving || Popups.IsMoving || !BlockableEventSystem.Instance.InputsEnabled
                || !ChromeManager.Instance.IsInitialized || Chrome.WaitSpinner.IsSpinning;
            if (!moves && i > 3) return;
            if (i > 30) Thread.Sleep(1);
        }
        Assert.Fail("the game does not come to rest");
    }

    /// <summary>With a finger, on the button that says so.</summary>
    protected void Press(string text)
    {
        World.Tap(ButtonWith(text).Object);
        Settle();
    }

    /// <summary>At the foot of the window, where no message box reaches.</summary>
    protected void TapBeside() => World.Tap(new Vector2(World.Screen.Width / 2f, 30));

    protected DarkenButton ButtonWith(string text) =>
        Below<DarkenButton>().First(button => button.Object.GetBelow<Label>() is { } label && label.Text == text);

    /// <summary>On all pages, as far as it is active.</summary>
    protected IEnumerable<T> Below<T>() where T : class => World.Scenes.SelectMany(scene => scene.Root.GetAllBelow<T>());

    protected bool Shows(string text) => Below<Label>().Any(label => label.Text == text);
}
