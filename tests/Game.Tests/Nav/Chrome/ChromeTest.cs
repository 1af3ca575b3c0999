using Vantorial.Engine;

namespace QV.Tests;

/// <summary>The gallery's page of the game's frame: a player, and empty screens.</summary>
public abstract class ChromeTest : TestWorld
{
    protected static SceneManager Screens => SceneManager.Instance;
    protected static ChromeController Chrome => ChromeManager.Instance.Chrome!;
    protected static TabBar Tabs => Chrome.TabBar;

    protected static string History => string.Join(' ', Screens.NavigationStack.Select(record => record.Model.Scene));

    protected ChromePage Page { get; }

    protected ChromeTest()
    {
        Page = World.Load("Chrome").Root.GetBelow<ChromePage>()!;
        Settle();
    }

    protected void Press(TabBar.TabBarButton tab)
    {
        var button = Tabs.SelectedButton == tab ? Tabs.PressedButtons[(int)tab - 1] : Tabs.NormalButtons[(int)tab - 1];
        World.Tap(button.Object);
        Settle();
    }

    protected void Settle()
    {
        // Files are read beside the game, and the machine may be busy: time almost stands still meanwhile.
        var workers = World.Service<Workers>();
        var end = DateTime.UtcNow.AddMinutes(1);
        for (var i = 0; DateTime.UtcNow < end; i++)
        {
            Frames(1, workers.AreBusy ? 0.001 : 1 / 64d);
            var isBusy = Screens.ProcessingPendingSceneRecords || Screens.SceneController is null || Chrome.WaitSpinner.IsSpinning || !BlockableEventSystem.Instance.InputsEnabled;
            if (i > 3 && !isBusy && !workers.AreBusy) return;
            if (workers.AreBusy) Thread.Sleep(1);
        }
        Assert.Fail("the game does not come to rest");
    }

    /// <summary>How far a bar lies below the upper edge; null while it is hidden.</summary>
    protected static float? TopOf(Component bar) => bar.Object.Active ? bar.Rect.GetInsetFromParentEdge(Edge.Top) : null;
}
