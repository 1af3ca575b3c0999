using System.Collections;
using Vantorial.Engine;

namespace QV.Tests.Nav;

public sealed class ToastTests : LayerTest
{
    private readonly List<string> _heard = [];

    public ToastTests() => Start();

    [Fact]
    public void Toasts_are_shown_one_after_another()
    {
        Chrome.QueueLocalToast(Toast("One"));
        Chrome.QueueLocalToast(Toast("Two"));
        Wait(0.6);
        Assert.True(Shows("One"));
        Assert.Equal(1, View.Pivot, 3);
        Wait(2.5);
        Assert.True(Shows("One"));
        Wait(1.2);
        Assert.True(Shows("Two"));
        Wait(4);
        Assert.False(Chrome.ToastIsVisible);
        Assert.Equal(["One seen", "Two seen"], _heard);
    }

    [Fact]
    public void A_long_translation_shrinks_until_it_fits()
    {
        Chrome.QueueLocalToast(new ToastInfo
        {
            Title = "Tes héros peuvent grandir",
            Body = "Touche un membre de ton équipe, puis RENFORCER. La première fois, c'est la maison qui offre.",
        });
        Wait(0.6);
        Assert.True(((PlainToastView)View).Body.FitsText);
    }

    [Fact]
    public void A_tap_calls_back_once_and_dismisses_the_toast()
    {
        Chrome.QueueLocalToast(Toast("News"));
        Wait(0.6);
        World.Tap(View.Touch.Object);
        World.Tap(View.Touch.Object);
        Wait(0.4);
        Assert.False(Chrome.ToastIsVisible);
        Assert.Equal(["News tapped", "News seen"], _heard);
    }

    [Fact]
    public void The_button_of_a_raid_boss_toast_replaces_the_tap_action()
    {
        Chrome.QueueLocalToast(new RaidBossToastInfo
        {
            Body = "Help!", ShowButton = true, ButtonText = "Join", ButtonCallback = Hear, ButtonParam = "joined",
            TouchCallback = Hear
        });
        Wait(0.6);
        World.Tap(ButtonWith("Join").Object);
        Wait(0.4);
        Assert.Equal(["joined"], _heard);
        Assert.False(Chrome.ToastIsVisible);
    }

    [Fact]
    public void A_toast_waits_for_its_screen_and_is_dropped_when_obsolete()
    {
        var isOld = false;
        Chrome.QueueLocalToast(Toast("Chat", showScenes: [Scene.GuildChat]));
        Chrome.QueueLocalToast(Toast("Old", discard: _ => isOld));
        Wait(1);
        Assert.False(Chrome.ToastIsVisible);
        isOld = true;
        Screens.PushScene(new SamplePlaceModel(Scene.GuildChat));
        Settle();
        Wait(0.6);
        Assert.True(Shows("Chat"));
        Wait(6);
        Assert.Equal(["Chat seen", "Old seen"], _heard);
    }

    [Fact]
    public void A_held_toast_stays_until_it_is_released()
    {
        var toast = Toast("Claiming");
        Chrome.QueueLocalToast(toast);
        Assert.True(Chrome.HoldToast(toast, hold: true));
        Wait(6);
        Assert.True(Chrome.ToastIsVisible);
        Assert.True(Chrome.HoldToast(toast.Guid, hold: false));
        Wait(0.5);
        Assert.False(Chrome.ToastIsVisible);
        Assert.False(Chrome.HoldToast(toast, hold: true));
        Assert.False(Chrome.DismissLocalToastWithGuid(""));
    }

    [Fact]
    public void Only_one_custom_toast_is_queued_at_a_time()
    {
        TemplateViewToastInfo Own(string name) => new()
        {
            Asset = new() { AssetPath = "templates/gallery/questToast" }, ViewedCallback = Seen, ViewedContext = name,
        };
        Chrome.QueueLocalToast(Own("first"));
        Chrome.QueueLocalToast(Own("second"));
        Chrome.QueueLocalToast(new RaidBossToastInfo { Body = "dropped" });
        Assert.Equal(["first seen"], Listen(1));
        Chrome.QueueLocalToast(Own("third"));
        Assert.Equal(["first seen", "third seen"], Listen(2));
    }

    [Fact]
    public void A_toast_whose_template_is_missing_is_skipped()
    {
        Chrome.QueueLocalToast(new TemplateViewToastInfo { Asset = new() { AssetPath = "templates/gallery/newer" } });
        Chrome.QueueLocalToast(Toast("Next"));
        Until(() => Shows("Next"));
    }

    [Fact]
    public void Closing_a_screen_dismisses_the_visible_toast()
    {
        Chrome.QueueLocalToast(Toast("Now"));
        Chrome.QueueLocalToast(Toast("Later"));
        Wait(0.1);
        Screens.PushScene(new SamplePlaceModel(Scene.GuildChat));
        Settle();
        Wait(1);
        Assert.True(Shows("Later"));
    }

    private ToastView View => Chrome.ToastViews.Single(view => view.Object.Active);

    private ToastInfo Toast(string title, Scene[]? showScenes = null, Func<object?, bool>? discard = null) => new()
    {
        Title = title, TouchCallback = Hear, TouchParam = $"{title} tapped", ViewedCallback = Seen, ViewedContext = title,
        ShowScenes = showScenes ?? [], ShouldDiscardCallback = discard,
    };

    private void Hear(object? what) => _heard.Add($"{what}");

    private IEnumerator Seen(object? what)
    {
        Hear($"{what} seen");
        yield break;
    }

    /// <summary>
    /// Runs until the given number of events has arrived, since views are loaded in the background.
    /// </summary>
    private List<string> Listen(int count)
    {
        Until(() => _heard.Count >= count);
        return _heard;
    }

    private void Wait(double seconds) => Frames((int)(seconds * 64));
}
