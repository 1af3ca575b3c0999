using Vantorial.Engine;

namespace QV.Tests.Nav;

public sealed class AlertTests : LayerTest
{
    private readonly List<string> _heard = [];

    public AlertTests() => Start();

    [Fact]
    public void A_question_has_cancel_on_the_left_and_confirm_on_the_right()
    {
        Modals.PushModal(AlertViewModalModel.TwoChoicesWithParams("Sell it?", null, "No", Hear, "kept", "Sell", Hear, "sold"));
        Settle();
        var (no, sell) = (ButtonWith("No"), ButtonWith("SELL"));
        Assert.True(World.Pointer.PlaceOf(no.Object).X < World.Pointer.PlaceOf(sell.Object).X);
        Press("No");
        Press("SELL");
        Assert.Equal(["kept", "sold"], _heard);
        // The buttons have to close it.
        Assert.True(Modals.ModalIsActive);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Players_see_where_the_log_is_if_its_folder_doesnt_open_or_it_cant_be_copied(bool isDiskFull)
    {
        var (logger, copy) = (FileLogger.Instance, FileLogger.Instance.CopyFilename);
        if (isDiskFull) Directory.CreateDirectory(copy);  // makes the copy fail, since its path is a folder
        logger.SendLogFile();
        var place = isDiskFull ? Path.Combine(World.Service<Device>().DataFolder, "diagnostics.log") : copy;
        Until(() => Shows($"The log is here:\n{place}"));
    }

    [Fact]
    public void Enter_presses_the_main_button_if_there_is_only_one()
    {
        Modals.PushModal(AlertViewModalModel.TwoChoicesWithParams("Sell it?", null, "No", Hear, "kept", "Sell", Hear, "sold"));
        Settle();
        World.Type(Key.Enter);
        Assert.Equal(["sold"], _heard);
        Settle();

        // The popup is above the modal.
        Popups.LoadPopup(AlertViewPopupModel.TwoChoices("Who are you?", "", "Old", Hear, "New", Hear, dimButton1: false));
        Settle();
        World.Type(Key.Enter);
        Assert.Equal(["sold"], _heard);
    }

    [Fact]
    public void Enter_retries_although_the_popup_offers_help()
    {
        ErrorPopup.AuthErrorRetry(() => _heard.Add("again"));
        Settle();
        World.Type(Key.Enter);
        Assert.Equal(["again"], _heard);
    }

    [Fact]
    public void Buttons_without_an_action_are_disabled_and_those_that_do_not_fit_are_omitted()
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
    public void Only_long_texts_scroll_and_they_start_at_the_top(int lines, bool scrolls)
    {
        Modals.PushModal(AlertViewModalModel.OneChoice("Terms", string.Concat(Enumerable.Repeat("Message goes here.\n", lines)), "OK", Hear));
        Settle();
        var alert = Below<AlertView>().Single();
        Assert.Equal(scrolls, alert.BodySection.Vertical);
        Assert.Equal(1, alert.BodySection.VerticalNormalizedPosition);
        Assert.InRange(alert.Rect.Height, 100, 460);
        Assert.Equal((1, 1), (alert.Transform.LocalScale.X, alert.Group.Opacity));
    }

    /// <summary>Two lines in the normal size would cover the frame of the title.</summary>
    [Fact]
    public void A_title_that_is_slightly_too_wide_shrinks_instead_of_wrapping()
    {
        const string title = "PAS ASSEZ : POUSSIÈRE DE COSTUME";
        SceneModel[] dialogs =
        [
            AlertViewModalModel.OneChoice(title, "Message goes here.", "OK", Hear),
            new GenericPrefabModel("") { TitleText = title, Prefab = "text/heading", ConfigureCB = static (_, _) => { } },
        ];
        foreach (var dialog in dialogs)
        {
            Modals.PushModal(dialog);
            Settle();
            var label = Below<Label>().Single(static label => label.Text == title);
            Assert.Equal(1, label.LineCount);
            label.Text = $"{title} {title}";
            Assert.True(label.FitsText);
            Modals.KillAllModals();
            Settle();
        }
    }

    [Fact]
    public void A_notice_closes_by_its_close_button_a_tap_outside_or_the_back_key_unless_overridden()
    {
        AlertViewModalModel Notice() => new() { HeaderText = "News", ShowCloseButton = true };
        Action[] closeActions = [() => World.Tap(Below<AlertViewModalController>().Single().CloseButton.Object), TapBeside, () => World.Type(Key.Escape)];
        foreach (var close in closeActions)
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
    public void Popups_open_one_after_another_and_call_back_when_closing()
    {
        var first = AlertViewPopupModel.OneChoice("First", "", "Next", _ => Popups.PopPopup());
        (first.WillDismissCallback, first.WillDismissContext) = (Hear, "gone");
        Popups.LoadPopup(first);
        Popups.LoadPopup(AlertViewPopupModel.OneChoice("Second", "", "OK", null));
        Settle();
        Assert.True(Shows("First"));
        Assert.False(Shows("Second"));

        // Dismissing twice must not close the second popup unseen.
        Popups.PopPopup();
        Popups.PopPopup();
        Settle();
        Assert.Equal(["gone"], _heard);
        Assert.True(Shows("Second"));

        // Its button has no action, so a tap outside closes the popup.
        TapBeside();
        Settle();
        Assert.False(Popups.PopupIsActive);
    }

    [Fact]
    public void A_tap_outside_a_popup_triggers_its_last_button_or_nothing()
    {
        var question = AlertViewPopupModel.TwoChoices("Really?", "", "Yes", _ => _heard.Add("yes"), "No", _ => _heard.Add("no"), "Never ask again",
            checkBoxTicked: true, ticked => _heard.Add($"{ticked}"));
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

    [Theory]
    [InlineData(Scene.AlertViewPopup)]
    [InlineData(Scene.AlertViewModal)]
    public void A_dialog_that_is_still_loading_ignores_keys_and_taps(Scene scene)
    {
        World.Load($"{scene}");
        World.Type(Key.Escape);
        World.Type(Key.Enter);
        Chrome.OnPopupScrimPressed();
        Chrome.OnModalScrimPressed();
        Frames(10);
        Assert.NotNull((IController?)Popups.PopupController ?? Modals.ModalController);
        Assert.DoesNotContain(Lines, static line => line.StartsWith("Error", StringComparison.Ordinal));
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
