using System.Runtime.CompilerServices;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class ClosedScreenTests : ScreenTest
{
    /// <summary>The last ones may still be referenced until the next screen opens.</summary>
    private const int LastScreens = 3;

    [Fact]
    public void Closed_screens_leave_the_memory()
    {
        var screens = new List<WeakReference>();
        for (var round = 0; round < 4; round++)
            foreach (var place in new[] { "MainMenu", "Settings", "HeroBook" }) screens.Add(Visit(place));
        for (var i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        Assert.InRange(screens.Count(static screen => screen.IsAlive), 1, LastScreens);
    }

    [Fact]
    public void Modals_only_close_if_the_screen_that_they_call_has_closed()
    {
        Open(NavigationUtil.Need("HeroBook"));
        var closed = (Component)SceneManager.Instance.SceneController!;
        Open(NavigationUtil.Need("Settings"));
        ModalManager.Instance.PushModal(AlertViewModalModel.OneChoice("", "", "GO", _ => CallScreen()));
        Settle();
        Press("GO");
        Assert.False(ModalManager.Instance.ModalIsActive);

        // This one calls when the server has answered.
        ModalManager.Instance.PushModal(AlertViewModalModel.OneChoice("", "", "NEXT", static _ => { }));
        ModalManager.Instance.PushModal(new ChangePlayerDisplayModel { NameChangedCallback = CallScreen });
        Settle();
        Press("KEEP NICKNAME");
        Assert.True(Shows("NEXT"));
        Assert.Empty(Game.Errors());

        void CallScreen() => closed.StartRoutine(RoutineUtil.Nothing());
    }

    /// <summary>A method of its own, so that no local variable keeps the screen.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference Visit(string place)
    {
        Open(NavigationUtil.Need(place));
        return new(SceneManager.Instance.SceneController);
    }
}
