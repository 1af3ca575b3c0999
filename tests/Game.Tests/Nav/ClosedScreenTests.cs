using System.Collections;
using System.Runtime.CompilerServices;
using QV.Config;
using QV.Server;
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

    [Fact]
    public void The_question_of_a_screen_that_has_closed_only_closes_itself()
    {
        Open(NavigationUtil.Need("HeroBook"));
        var isHeard = false;
        AlertViewModalModel.Ask("", "", "NO", "YES").Then((Component)SceneManager.Instance.SceneController!, _ => isHeard = true);
        Settle();
        Open(NavigationUtil.Need("Settings"));
        Press("YES");
        Assert.False(isHeard || ModalManager.Instance.ModalIsActive);
    }

    [Fact]
    public void A_screen_that_is_closing_hears_no_answer()
    {
        Open(NavigationUtil.Need("HeroBook"));
        var (screen, isHeard) = (SceneManager.Instance.SceneController!, false);
        AlertViewModalModel.Ask("", "", "NO", "YES").Then((Component)screen, _ => isHeard = true);
        Settle();
        SceneManager.Instance.PushScene(NavigationUtil.Need("Settings"));
        while (SceneManager.Instance.SceneController == screen) World.Run(1);
        Assert.True(screen.SceneObject.IsAlive());
        Driver.Below<AlertView>().Single().PressMainButton();
        Settle();
        Assert.False(isHeard);
    }

    [Fact]
    public void A_routine_continues_in_the_frame_of_the_answer_and_also_if_there_is_none()
    {
        Open(NavigationUtil.Need("HeroBook"));
        List<bool?> answers = [];
        foreach (var end in new[] { () => Driver.Below<AlertView>().Single().PressMainButton(), static () => ModalManager.Instance.KillAllModals() })
        {
            ((Component)SceneManager.Instance.SceneController!).StartRoutine(Ask());
            Settle();
            end();
            World.Run(1);
            Assert.NotEmpty(answers);
        }
        Assert.Equal([true, null], answers);

        IEnumerator Ask()
        {
            var question = AlertViewModalModel.Ask("", "", "NO", "YES");
            yield return question;
            answers.Add(question.IsGiven ? question.Value : null);
        }
    }

    [Fact]
    public void The_chat_of_a_former_guild_closes_only_after_the_player_has_answered_a_question()
    {
        Game.Change(static player => player.Game.FindShared<Server.Guild>("house_btns")!.Add(player, GuildMemberType.Member1));
        Open(new GuildChatSceneModel());
        AlertViewModalModel.Ask("", "", "NO", "YES");
        Settle();
        Game.Change(static player => player.LeaveGuild());
        Driver.Pass(5);
        Assert.Equal(Scene.GuildChat, SceneManager.Instance.CurrentScene);
        Press("YES");
        Driver.Until(static () => SceneManager.Instance.CurrentScene != Scene.GuildChat, "the chat to close");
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

    [Fact]
    public void The_subscription_can_end_while_its_page_closes()
    {
        Open(new VipDetailsModel());
        var screen = SceneManager.Instance.SceneController!;
        SceneManager.Instance.PushScene(NavigationUtil.Need("Settings"));
        while (SceneManager.Instance.SceneController == screen) World.Run(1);
        Assert.True(screen.SceneObject.IsAlive());
        ProfileManager.Instance.ApplyUpdate(new() { VipInfo = Me.VipInfo });
        Settle();
    }

    /// <summary>A method of its own, so that no local variable keeps the screen.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference Visit(string place)
    {
        Open(NavigationUtil.Need(place));
        return new(SceneManager.Instance.SceneController);
    }
}
