using Vantorial.Engine;

namespace QV.Tests.Nav;

/// <summary>Tests of the dismiss buttons in configured views.</summary>
public sealed class DismissTests : LayerTest
{
    private static IReadOnlyList<string> Presses => Analytics.Instance.History.ButtonHistory;

    public DismissTests() => Start();

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void A_dismiss_button_closes_a_dismissible_modal_and_is_always_counted(bool dismissible, int left)
    {
        var button = Button<DismissModalHandler>();
        World.Tap(button);
        Assert.Empty(Presses);
        Modals.PushModal(new SamplePlaceModel(Scene.AppInfoModal) { Dismissible = dismissible });
        Settle();
        World.Tap(button);
        Settle();
        Assert.Equal((left, "btn:DismissModalHandler"), (Modals.ModalStackCount, Presses.Single().Split('|')[0]));
    }

    [Fact]
    public void A_dismiss_all_button_closes_all_dismissible_modals()
    {
        var button = Button<DismissAllModalsHandler>();
        Modals.PushModal(new SamplePlaceModel(Scene.__DEPRECATED__FriendAddModal) { Dismissible = false });
        Modals.PushModal(new SamplePlaceModel(Scene.AppInfoModal));
        Settle();
        World.Tap(button);
        Settle();
        Assert.Equal(Scene.__DEPRECATED__FriendAddModal, Modals.ModalStack.Single().Model.Scene);
    }

    [Fact]
    public void One_tap_dismisses_one_toast_until_the_view_is_set_up_again()
    {
        var button = Button<DismissToastHandler>();
        foreach (var title in new[] { "One", "Two", "Three" }) Chrome.QueueLocalToast(new() { Title = title });
        Frames(40);
        World.Tap(button);
        World.Tap(button);
        Frames(64);
        Assert.True(Shows("Two"));
        Assert.Single(Presses);
        button.Need<DismissToastHandler>().Setup(null, null!, null!);
        World.Tap(button);
        Frames(64);
        Assert.True(Shows("Three"));
    }

    /// <summary>Creates a button on the topmost page.</summary>
    private SceneObject Button<T>() where T : Component, new()
    {
        var page = new SceneObject("page", World.AddScene("Test").Root, layout: true);
        page.Add<Canvas>().Order = 200;
        var button = new SceneObject("button", page);
        button.Rect.SetInsetAndSize(10, 400, 100, 40);
        button.Add<Image>();
        button.Add<InteractiveItem>();
        button.Add<T>();
        Settle();
        return button;
    }
}
