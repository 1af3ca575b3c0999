using Vantorial.Engine;

namespace QV.Tests.Nav;

public sealed class AlertTests : LayerTest
{
    private readonly List<string> _heard = [];

    public AlertTests() => Start();

    [Fact]
    public void A_question_has_the_way_back_on_the_left_and_the_deed_on_the_right()
    {
        Modals.PushModal(AlertViewModalModel.TwoChoicesWithParams("Sell it?", null, "No", Hear, "kept", "Sell", Hear, "sold"));
        Settle();
        var (no, sell) = (ButtonWith("No"), ButtonWith("SELL"));
        Assert.True(World.Pointer.PlaceOf(no.Object).X < World.Pointer.PlaceOf(sell.Object).X);
        Press("No");
        Press("SELL");
        Assert.Equal(["kept", "sold"], _heard);
        // Closing it is the business of the buttons.
        Assert.True(Modals.ModalIsActive);
    }

    [Fact]
    public void Buttons_without_an_effect_are_off_and_those_without_room_are_left_out()
    {
        var model = AlertViewModalModel.OneChoice("Full", "There is no room.", "One", null);
        model.ButtonInfo.AddRange([new("Two", Hear), new("Three", Hear)]);
        Modals.PushModal(model);
        Settle();
        Assert.True(ButtonWith("One").Disabled);
        Assert.False(ButtonWith("Two").Disabled);
        Assert.False(Shows("Three"));
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(50, true)]
    public void Only_a_text_that_is_too_long_scrolls_and_it_begins_at_its_top(int lines, bool scrolls)
    {
        Modals.PushModal(AlertViewModalModel.OneChoice("Terms", string.Concat(Enumerable.Repeat("Message goes here.\n", lines)), "OK", Hear));
        Settle();
        var alert = Below<AlertView>().Single();
        Assert.Equal(scrolls, alert.BodySection.Vertical);
        Assert.Equal(1, alert.BodySection.VerticalNormalizedPosition);
        Assert.InRange(alert.Rect.Height, 100, 460);
        Assert.Equal((1, 1), (alert.Transform.LocalScale.X, alert.Group.Opacity));
    }

    [Fact]
    public void A_notice_closes_by_its_cross_a_press_beside_it_or_the_back_key_unless_it_wants_to_hear_of_it()
    {
        AlertViewModalModel Notice() => new() { HeaderText = "News", ShowCloseButton = true };
        Action[] ways = [() => World.Tap(Below<AlertViewModalController>().Single().CloseButton.Object), TapBeside, () => World.Type(Key.Escape)];
        foreach (var close in ways)
        {
            Modals.PushModal(Notice());
            Settle();
            close();
            Settle();
            Assert.False(Modals.ModalIsActive);

            var listener = Notice();
            listener.CloseButtonCallback = _ => _heard.Add("asked");
            Modals.PushModal(listener);
            Settle();
            close();
            Settle();
            Assert.True(Modals.ModalIsActive);
            Modals.KillAllModals();
            Settle();
        }
        Assert.Equal(["asked", "asked", "asked"], _heard);
    }

    [Fact]
    public void Popups_come_one_after_the_other_and_say_when_they_go()
    {
        var first = AlertViewPopupModel.OneChoice("First", "", "Next", _ => Popups.PopPopup());
        (first.WillDismissCallback, first.WillDismissContext) = (Hear, "gone");
        Popups.LoadPopup(first);
        Popups.LoadPopup(AlertViewPopupModel.OneChoice("Second", "", "OK", null));
        Settle();
        Assert.True(Shows("First"));
        Assert.False(Shows("Second"));

        // Whoever is in a hurry dismisses the first one twice, not the second one unseen.
        Popups.PopPopup();
        Popups.PopPopup();
        Settle();
        Assert.Equal(["gone"], _heard);
        Assert.True(Shows("Second"));

        // Its button does nothing, so a press beside it closes it.
        TapBeside();
        Settle();
        Assert.False(Popups.PopupIsActive);
    }

    [Fact]
    public void A_press_beside_a_popup_stands_for_its_last_choice_or_for_nothing()
    {
        var question = AlertViewPopupModel.TwoChoices("Really?", "", "Yes", _ => _heard.Add("yes"), "No", _ => _heard.Add("no"), "Never ask again", checkBoxTicked: true, ticked => _heard.Add($"{ticked}"));
        Popups.LoadPopup(question);
        Settle();
        TapBeside();
        World.Type(Key.Escape);
        Settle();
        World.Tap(Below<AlertViewPopupController>().Single().CheckboxButton.Object);
        Settle();
        Assert.Equal(["no", "no", "False"], _heard);

        question.DisableScrimTapDefaultActions = true;
        TapBeside();
        World.Type(Key.Escape);
        Assert.Equal(3, _heard.Count);
    }

    [Fact]
    public void Without_a_network_the_player_can_retry_and_after_many_attempts_ask_for_help()
    {
        NetworkStatusManager.Instance.RequestRetryTicket(4);
        Settle();
        Assert.True(Shows("Trouble Connecting To Server"));
        Assert.False(Shows("CONTACT SUPPORT"));
        World.Type(Key.Escape);
        Press("RETRY");
        Assert.False(Popups.PopupIsActive);
        Frames(10, 1);

        var ticket = NetworkStatusManager.Instance.RequestRetryTicket(9);
        Settle();
        Press("CONTACT SUPPORT");
        Assert.False(ticket.CanRetry);
        Press("RETRY");
        Assert.True(ticket.CanRetry);
    }

    private void Hear(object? what) => _heard.Add($"{what}");
}
