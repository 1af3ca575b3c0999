using Microsoft.Data.Sqlite;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Auth;
using QV.Protocol.Guild;
using QV.Server;
using QV.Wire;
using Record = QV.Wire.Record;

namespace QV.Tests;

/// <summary>Tests what the player sees when requests fail, and that the game recovers.</summary>
public sealed class FailureTests
{
    private const string Edit = ProtocolConstants.ProfileEditUrl;

    private static ProfileEditRequest Bio(string text) => new(new Bio("", text, InvitationType.Allow));

    private static string Motto => ProfileManager.Player.Bio!.DescriptionDisplay;

    [Fact]
    public void Three_broken_connections_ask_the_player_and_one_press_sends_the_request_again()
    {
        using var game = TestGame.Start();
        var fault = game.Server.Faults.Inject(FaultKind.Break, Edit, times: 3);
        var edit = game.Queue(Bio("still here"));

        game.Until(() => fault.Hits == 1, "the first attempt");
        game.Pass(2);
        game.Until(() => fault.Hits == 2, "the second attempt");
        game.Pass(3.5);
        Assert.Equal(2, fault.Hits);
        game.Pass(0.5);
        game.Until(() => game.Screens.Popup == "Network", "the popup");
        Assert.Equal(["RETRY"], game.Screens.Buttons);
        Assert.Equal(["NetworkCommunication"], game.Failures);

        game.Screens.Press("RETRY");
        game.Until(() => edit.Done, "the answer");
        Assert.Equal("still here", Motto);
        Assert.Null(game.Screens.Popup);
    }

    [Fact]
    public void After_three_failed_rounds_the_popup_offers_help()
    {
        using var game = TestGame.Start();
        game.Server.Faults.Inject(FaultKind.Break, Edit, times: 9);
        game.Queue(Bio("anybody?"));
        for (var batch = 1; batch <= 3; batch++)
        {
            game.UntilPopup("Network");
            Assert.Equal(batch == 3, game.Screens.Buttons.Contains("CONTACT SUPPORT"));
            game.Screens.Press("RETRY");
        }
        game.Until(() => !game.Transport.RequestQueue.Any() && game.Transport.CurrentRequest is null, "the answer");
    }

    /// <param name="timeout">That of the request, or null for the default.</param>
    [Theory]
    [InlineData(null, 4)]
    [InlineData(10f, 10)]
    public void A_request_without_response_is_retried_and_a_late_response_still_counts(float? timeout, double seconds)
    {
        using var game = TestGame.Start();
        var first = game.Server.Faults.Inject(FaultKind.Stall, Edit);
        var second = game.Server.Faults.Inject(FaultKind.Stall, Edit);
        var edit = game.Transport.QueueRequest(ThriftServer.Request.For(Bio("late")) with { CustomTimeout = timeout });
        game.Until(() => first.Hits == 1, "the first attempt");
        game.Pass(seconds - 0.2);
        Assert.Equal(0, second.Hits);
        game.Pass(0.4);
        game.Until(() => second.Hits == 1, "the second attempt");

        first.Release();
        game.Until(() => edit.Done, "the late answer");
        Assert.Equal("late", Motto);
        Assert.Empty(game.Failures);
    }

    [Theory]
    [InlineData(FaultKind.Stall)]
    [InlineData(FaultKind.StallHalfway)]
    public void Three_silent_attempts_end_in_the_network_popup(FaultKind kind)
    {
        using var game = TestGame.Start();
        var fault = game.Server.Faults.Inject(kind, Edit, times: 3);
        var edit = game.Queue(Bio("hello?"));
        for (var attempt = 1; attempt <= 3; attempt++)
        {
            game.Until(() => fault.Hits == attempt, $"attempt {attempt}");
            // Half a response still makes progress at first.
            game.Until(() => kind == FaultKind.Stall || game.Transport.CurrentRequest!.Attempts[^1].Www!.BytesReceived > 0, "half an answer");
            game.Pass(4.3);
        }
        game.Until(() => game.Screens.Popup == "Network", "the popup");
        Assert.Equal(["Timeout"], game.Failures);
        game.Screens.Press("RETRY");
        game.Until(() => edit.Done, "the answer");
        Assert.Equal("hello?", Motto);
    }

    [Theory]
    [InlineData(FaultKind.LoseResponse)]
    [InlineData(FaultKind.TruncateResponse)]
    public void A_request_is_retried_after_a_lost_response_and_handled_once(FaultKind kind)
    {
        using var game = TestGame.Start();
        game.Server.Faults.Inject(kind, Edit);
        var revision = ProfileManager.PlayerRevision;
        var edit = game.Queue(Bio("once"));
        game.Until(() => game.Transport.CurrentRequest?.Attempts is [{ State: ThriftServer.InternalAttempt.AttemptState.Failure }],
            "the first attempt to fail");
        game.Pass(2);
        game.Until(() => edit.Done, "the answer");
        Assert.Equal("once", Motto);
        Assert.Equal(revision + 1, ProfileManager.PlayerRevision);
    }

    [Fact]
    public void A_client_gets_its_whole_profile_if_the_server_has_gone_back_to_a_backup()
    {
        using var game = TestGame.Start();
        // The backup lacks the last change.
        ProfileManager.Player.BasicInfo!.Revision++;
        ProfileManager.Player.Currencies = [];
        game.Send(Bio("again"));
        Assert.Equal("again", Motto);
        Assert.NotEmpty(ProfileManager.Player.Currencies);
    }

    [Fact]
    public void An_error_of_the_request_itself_is_passed_to_the_caller_and_the_queue_continues()
    {
        using var game = TestGame.Start();
        var fault = game.Server.Faults.Inject(ErrorReason.PlayerDisplay_AlreadyTaken, Edit, times: 3);
        Assert.Equal(ErrorReason.PlayerDisplay_AlreadyTaken, game.Refusal(Bio("")));
        Assert.Equal(1, fault.Hits);
        game.Server.Faults.Clear();
        Assert.Null(game.Refusal(Bio("fine")));
    }

    [Fact]
    public void Unhandled_errors_show_the_server_popup_whose_button_restarts_the_game()
    {
        using var game = TestGame.Start();
        var sale = game.Queue(new GroupSellHeroRequest(["nobody"]));
        game.Until(() => game.Screens.Popup == "Server Error", "the popup");
        game.Screens.Press("RETRY");
        Assert.False(game.Transport.IsAuthenticated);
        game.SignIn();
        game.Send(Bio("again"));
        Assert.False(sale.Done);
        Assert.Equal("again", Motto);
    }

    [Fact]
    public void What_others_can_prevent_is_refused_with_a_message_and_the_game_goes_on()
    {
        using var game = TestGame.Start();
        Refuse(Bio(new string('x', 10_000)), "This text is too short or too long.");
        Refuse(new GuildRejectAllMembersRequest(), "You are no longer in a guild.");
        Refuse(new SendGiftsRequest("a gift of last year", new() { ["somebody who has left"] = 1 }), "Not Possible");
        game.Send(Bio("still here"));
        Assert.Equal(("still here", 0), (Motto, game.Screens.Restarts));

        void Refuse<T>(IRequest<T> request, string text) where T : Record, new()
        {
            var refused = game.Queue(request);
            game.Until(() => refused.Done, "the refusal");
            Assert.True(refused.Failed);
            Assert.Equal(text, game.Screens.Popup);
            game.Screens.Press("OK");
        }
    }

    [Fact]
    public void A_muted_request_fails_without_a_popup()
    {
        using var game = TestGame.Start();
        game.Server.Faults.Inject(FaultKind.Unavailable, Edit);
        var edit = game.Transport.QueueRequest(ThriftServer.Request.For(Bio("")) with { MuteError = true, CustomAttempts = 1 });
        game.Until(() => edit.Done, "the end of it");
        Assert.True(edit.Failed);
        Assert.Null(game.Screens.Popup);
        Assert.Equal(["NetworkCommunication"], game.Failures);
    }

    [Fact]
    public void An_expired_session_is_renewed_without_a_popup()
    {
        using var game = TestGame.Start();
        var token = game.Transport.ActiveSession!.SessionToken;
        game.Server.Clock.Shift = TimeSpan.FromDays(2);
        var edit = game.Queue(Bio("renewed"));
        var next = game.Queue(new PollSocialDataRequest());
        game.Until(() => edit.Done, "the answer");
        Assert.False(next.Done);
        Assert.Equal("renewed", Motto);
        Assert.NotEqual(token, game.Transport.ActiveSession!.SessionToken);
        Assert.Equal(token, game.Transport.PreviousActiveSession!.SessionToken);
        Assert.Null(game.Screens.Popup);
        Assert.Equal(2, (ServerTimeManager.Instance.GetUTC() - game.Server.Clock.Source()).TotalDays, 0.01);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 0)]
    [InlineData(true, 7)]
    public void A_sign_in_on_a_second_device_ends_the_first_session_which_can_be_taken_back(bool hasCopyOfKey, int daysUntilReturn)
    {
        using var first = TestGame.Start();
        string? key;
        using (first.World.Enter()) key = AuthManager.Instance.DeviceAuthToken.CachedDAT;
        using var second = new TestGame(first.Server, device: hasCopyOfKey ? key : null);
        string Player(TestGame game)
        {
            using var entered = game.World.Enter();
            return game.Transport.ActiveSession!.GamerId;
        }
        void Link(TestGame game)
        {
            using var entered = game.World.Enter();
            var device = (AuthRequest)AuthManager.CreateDATAuthRequest(AuthManager.Instance.DeviceAuthToken.CachedDAT).Payload;
            var link =
                game.Transport.QueueRequest(ThriftServer.Request.For(new GoogleSignInLinkRequest("juliet@example.org", true, device)) with { Authing = true });
            game.Until(() => link.Done, "the account to be linked");
        }

        if (!hasCopyOfKey) Link(first);
        second.SignIn();
        if (!hasCopyOfKey)
        {
            Assert.NotEqual(Player(first), Player(second));
            Link(second);
        }
        Assert.Equal(Player(first), Player(second));

        first.Server.Clock.Shift = TimeSpan.FromDays(daysUntilReturn);
        second.SignIn();
        using var entered = first.World.Enter();
        first.Queue(Bio("mine"));
        first.Until(() => first.Screens.Popup == "Logged Out", "the popup");
        first.Screens.Press("OK");
        first.SignIn();
        first.Send(Bio("mine again"));
        Assert.Equal("mine again", Motto);
    }

    [Fact]
    public void A_recoverable_error_is_retried_three_times_before_the_player_is_asked()
    {
        using var game = TestGame.Start();
        var fault = game.Server.Faults.Inject(ErrorReason.LocalConfigNotCached, Edit, times: 100);
        game.Queue(Bio(""));
        game.Until(() => game.Screens.Popup == "Network", "the popup");
        Assert.Equal(4, fault.Hits);
    }

    [Theory]
    [InlineData(ErrorButtonAction.Retry)]
    [InlineData((ErrorButtonAction)99)]
    public void The_buttons_of_a_server_popup_perform_their_actions(ErrorButtonAction again)
    {
        using var game = TestGame.Start();
        var popup = new Protocol.ErrorPopup("Curtain down", "We are changing the scenery.",
            [new("Again", again), new("Start over", ErrorButtonAction.Reset), new("Third", ErrorButtonAction.Retry)]);
        game.Server.Faults.Inject(FaultKind.Error, Edit, 2, new(ErrorReason.ErrorPopup, "") { ErrorPopup = popup });
        var edit = game.Queue(Bio("after the break"));
        game.Until(() => game.Screens.Popup == "Curtain down", "the popup");
        Assert.Equal(["Again", "Start over"], game.Screens.Buttons);
        game.Screens.Press("Again");
        Assert.Null(game.Screens.Popup);
        game.Until(() => game.Screens.Popup == "Curtain down", "the popup again");
        game.Screens.Press("Again");
        game.Until(() => edit.Done, "the answer");
        Assert.Equal("after the break", Motto);
    }

    [Fact]
    public void A_popup_without_buttons_is_a_network_failure()
    {
        using var game = TestGame.Start();
        game.Server.Faults.Inject(ErrorReason.ErrorPopup, Edit);
        game.Queue(Bio(""));
        game.Until(() => game.Screens.Popup == "Network", "the popup");
    }

    [Fact]
    public void An_outdated_game_shows_the_update_popup_for_any_error_reason()
    {
        using var game = TestGame.Start();
        game.Server.Faults.Inject(FaultKind.Error, Edit, 1,
            new(ErrorReason.Unknown, "") { ForcedUpgrade = new("New scenery", "Get the new version.", "Get it", "https://example.org/") });
        game.Queue(Bio(""));
        game.Until(() => game.Screens.Popup == "New scenery", "the notice");
    }

    [Fact]
    public void A_request_that_fails_on_a_full_disk_can_be_retried_without_loss()
    {
        var folder = Directory.CreateTempSubdirectory("vantorial-players-").FullName;
        try
        {
            var file = Path.Combine(folder, "players.db");
            using var server = GameServer.Start(TestContent.Options with { Players = file, Log = static _ => { } });
            using var game = TestGame.Start(server);
            using var disk = new SqliteConnection($"Data Source={file};Pooling=False");
            disk.Open();
            void Say(string sql) => new SqliteCommand(sql, disk).ExecuteNonQuery();

            Say("CREATE TRIGGER full BEFORE INSERT ON members BEGIN SELECT RAISE(FAIL, 'database or disk is full'); END");
            var edit = game.Queue(Bio("patience"));
            game.UntilPopup("Network");
            Say("DROP TRIGGER full");
            game.Screens.Press("RETRY");
            game.Until(() => edit.Done, "the answer");
            Assert.Equal("patience", Motto);
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    [Fact]
    public void A_request_that_cant_be_serialized_doesnt_block_others()
    {
        using var game = TestGame.Start();
        var broken = game.Queue(new ProfileEditRequest());
        var next = game.Queue(Bio("next"));
        game.Until(() => next.Done, "the one behind it");
        Assert.True(broken.Failed);
        Assert.Equal("next", Motto);
    }

    [Fact]
    public void The_first_sign_in_can_be_tried_again()
    {
        using var game = new TestGame();
        game.Server.Faults.Inject(ErrorReason.Unknown, Protocol_AuthConstants.AuthUrl, times: 3);
        var session = game.Transport.StartRoutine(game.Transport.InitSession());
        game.UntilPopup("Sign-in failed");
        game.Screens.Press("RETRY");
        game.Until(() => session.Ended, "the sign-in to end");
        Assert.True(game.Transport.IsAuthenticated);
    }

    [Fact]
    public void A_sign_in_that_was_refused_with_a_reason_can_be_tried_again()
    {
        using var game = new TestGame();
        game.Server.Faults.Inject(FaultKind.Error, Protocol_AuthConstants.AuthUrl, 1,
            new(ErrorReason.RequestSpecific, "") { ErrorPopup = new("", "The house is full.", []) });
        game.StartSignIn();
        game.UntilPopup("Server Error");
        game.Screens.Press("RETRY");
        game.SignIn();
        Assert.True(game.Transport.IsAuthenticated);
    }

    [Fact]
    public void A_restart_closes_the_network_popup_and_the_next_failure_opens_it_again()
    {
        using var game = TestGame.Start();
        void Fail()
        {
            game.Server.Faults.Inject(FaultKind.Unavailable, Edit);
            game.Transport.QueueRequest(ThriftServer.Request.For(Bio("")) with { CustomAttempts = 1 });
            game.Until(() => game.Screens.Popup == "Network", "the popup");
        }
        Fail();
        game.Screens.RestartApp("");
        game.SignIn();
        Assert.Null(game.Screens.Popup);
        Fail();
    }
}
