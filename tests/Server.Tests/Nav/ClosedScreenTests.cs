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

    [Theory]
    [InlineData("CLEAR")]
    [InlineData("APPLY")]
    public void The_filter_of_a_list_that_has_closed_only_closes_itself(string button)
    {
        Open(NavigationUtil.Need("HeroBook"));
        World.Tap(Driver.Below<DarkenButton>().Single(static button => button.Name == "sort").Object);
        Settle();
        Open(NavigationUtil.Need("Settings"));
        Press(button);
        Assert.False(ModalManager.Instance.ModalIsActive);
        Assert.Empty(Game.Errors());
    }

    /// <summary>This modal calls the screen when the server has answered.</summary>
    [Fact]
    public void A_modal_whose_screen_has_gone_closes_only_itself()
    {
        Open(NavigationUtil.Need("HeroBook"));
        var screen = (Component)SceneManager.Instance.SceneController!;
        ModalManager.Instance.PushModal(AlertViewModalModel.OneChoice("", "", "NEXT", static _ => { }));
        ModalManager.Instance.PushModal(new ChangePlayerDisplayModel { NameChangedCallback = () => screen.StartRoutine(RoutineUtil.Nothing()) });
        Settle();
        Open(NavigationUtil.Need("Settings"));
        Press("KEEP NICKNAME");
        Assert.True(Shows("NEXT"));
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void A_modal_opened_by_another_one_closes_too_if_their_screen_has_gone()
    {
        Open(NavigationUtil.Need("HeroBook"));
        var screen = (Component)SceneManager.Instance.SceneController!;
        ModalManager.Instance.PushModal(AlertViewModalModel.OneChoice("", "", "FIRST", _ =>
            ModalManager.Instance.PushModal(AlertViewModalModel.OneChoice("", "", "SECOND", _ => screen.StartRoutine(RoutineUtil.Nothing())))));
        Settle();
        Open(NavigationUtil.Need("Settings"));
        Press("FIRST");
        Press("SECOND");
        Assert.True(Shows("FIRST"));
        Assert.Empty(Game.Errors());
    }

    /// <summary>The profile can change in the frame in which a screen closes.</summary>
    [Fact]
    public void A_closed_screen_ignores_changes_of_the_profile()
    {
        Open(NavigationUtil.Need("MessageCenter"));
        SceneManager.Instance.SceneController!.SceneObject.Destroy();
        ProfileManager.Instance.ApplyUpdate(new() { InboxMessages = Me.InboxMessages });
        Assert.Empty(Game.Errors());
    }

    /// <summary>A method of its own, so that no local variable keeps the screen.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference Visit(string place)
    {
        Open(NavigationUtil.Need(place));
        return new(SceneManager.Instance.SceneController);
    }
}
