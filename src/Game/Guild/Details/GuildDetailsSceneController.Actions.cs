using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Guild;
using QV.Server;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

// What the buttons do.
public sealed partial class GuildDetailsSceneController
{
    private const string ApplicantModalPrefab = "guilds/applicantModal";

    /// <summary>Sends a request while the screen is blocked. Explains refusals.</summary>
    internal static IEnumerator DoRequestWithErrors<T>(IRequest<T> request, string spinnerText, Action success, Action<Error>? failure = null)
        where T : Record, new()
    {
        var response = ThriftServer.Instance.SendWithErrors(request);
        yield return response.Blocking(spinnerText);
        if (response.Error is { } error)
        {
            failure?.Invoke(error);
            yield return GuildErrors.Explain(error);
        }
        else if (response.Payload is not null) success();
    }

    // --- Joining and leaving

    private IEnumerator Join(string message, string spinnerText, Action<Error?>? refused = null)
    {
        var guild = Model.GuildInfo;
        Analytics.Instance.GuildApply(guild);
        return DoRequestWithErrors(new GuildJoinRequest(guild.GuildId) { Message = message }, spinnerText, Joined, error =>
        {
            if (error.ErrorReason == ErrorReason.Guild_NoRoomAvailable) Analytics.Instance.GuildAutoReject(guild);
            refused?.Invoke(error);
        });

        void Joined()
        {
            if (Player.InGuild)
            {
                if (guild.JoinType == GuildJoinType.AutoJoin) Analytics.Instance.GuildAutoAccept(guild);
                LeaveForChat();
                return;
            }
            Model.HasApplied = true;
            ShowApplication();
        }
    }

    private void ShowApplication()
    {
        JoinButton.Disabled = true;
        JoinText.Text = $"{GUILD_DETAILS_APPLIED}";
        StartRoutine(WaitForAcceptance());
    }

    /// <summary>A guild may accept the application at any time. This screen is polled for it, since it has no regular polls.</summary>
    private IEnumerator WaitForAcceptance()
    {
        while (!Player.InGuild)
        {
            var next = World.Clock.Time + Data.PollSettings.SocialIntervalFrequentSeconds;
            yield return Wait.Until(() => Player.InGuild || World.Clock.Time >= next);
            PollingManager.Instance.GetPollingModule<SocialPoll>()!.ForcePoll();
        }
        LeaveForChat();
    }

    private void LeaveForChat()
    {
        Model.RemoveFromStack = true;
        GuildArrival.Welcome(GuildArrival.Joined);
    }

    private void OnGuildApplyPressed() => StartRoutine(InputGuildCustomMessage.Write("Guild Apply Modal",
        InputGuildCustomMessage.DEFAULT_GUILD_APPLY_TITLE_FORMAT.Format(RichText.Escape(Model.GuildInfo.DisplayTag)),
        static input => input.Setup($"{InputGuildCustomMessage.APPLY}", "", $"{Settings.JoinApplicationDefault}", sendDefaultTextIfBlank: true, 0,
            Settings.MaxDescriptionLength),
        (message, refused) => Join(message, $"{GUILD_DETAILS_APPLYING}", refused)));

    private void OnLeavePressed() =>
        Ask($"{GUILD_DETAILS_LEAVE_GUILD}", GUILD_DETAILS_LEAVE_BODY_FORMAT.Format(RichText.Escape(Model.GuildInfo.Display)), $"{GUILD_DETAILS_LEAVE}", () =>
    {
        Analytics.Instance.GuildLeave(Model.GuildInfo);
        return DoRequestWithErrors(new GuildLeaveRequest(), $"{GUILD_DETAILS_LEAVING}", static () => ChromeManager.Instance.Chrome.TabBar.GoToGuildRoot());
    });

    private void ShowCustomGuildInviteMessageModal(bool accept)
    {
        if (accept && Player.InGuild)
        {
            // Before the player writes a message in vain.
            ErrorPopup.ShowAlertOne($"{GUILD_DETAILS_JOIN_GUILD}", $"{GuildErrors.IN_OTHER_GUILD}", $"{LocalizedButtonStrings.OK_UPPERCASE}");
            return;
        }
        var title = accept ? InputGuildCustomMessage.DEFAULT_GUILD_INVITE_ACCEPT_TITLE : InputGuildCustomMessage.DEFAULT_GUILD_INVITE_REJECT_TITLE;
        var prefix = accept ? InputGuildCustomMessage.DEFAULT_GUILD_INVITE_ACCEPT_PREFIX : InputGuildCustomMessage.DEFAULT_GUILD_INVITE_REJECT_PREFIX;
        AskForMessage(this, "Guild Invite Custom Message Modal", title, accept ? InputGuildCustomMessage.JOIN : InputGuildCustomMessage.DECLINE,
            prefix.Format(Player.BasicInfo!.Display, Model.GuildInfo.Display),
            (message, refused) => accept ? AcceptInvitation(message, refused) : DeclineInvitation(message, refused));
    }

    private IEnumerator AcceptInvitation(string message, Action<Error?> refused)
    {
        var guild = Model.GuildInfo;
        return DoRequestWithErrors(new GuildInviteAcceptRequest(guild.GuildId) { Message = message }, $"{GUILD_DETAILS_JOINING}", () =>
        {
            Analytics.Instance.GuildInviteAccept(guild, joinSuccessful: true, $"{Scene.GuildDetails}");
            LeaveForChat();
        }, error =>
        {
            Analytics.Instance.GuildInviteAccept(guild, joinSuccessful: false, $"{Scene.GuildDetails}");
            refused(error);
        });
    }

    private IEnumerator DeclineInvitation(string message, Action<Error?> refused)
    {
        Analytics.Instance.GuildInviteReject(Model.GuildInfo, $"{Scene.GuildDetails}");
        return DoRequestWithErrors(new GuildInviteDeclineRequest(Model.GuildInfo.GuildId) { Message = message }, $"{GUILD_DETAILS_DECLINING}",
            static () => SceneManager.Instance.PopScene(), refused);
    }

    // --- Applicants

    private void OnApplicantOpenPressed(InboxGuildApplication application) => new ModalAnswer<bool>(accept => new GenericPrefabModel("Guild Applicant Modal")
    {
        TitleText = $"{GuildDetailsApplicantModal.GUILD_DETAILS_APPLICATION_TITLE}", Prefab = ApplicantModalPrefab, TopPaddingHeight = 0,
        UserInfo = application,
        ConfigureCB = (content, _) => content.Need<GuildDetailsApplicantModal>().Setup(application,
            () => OnJoinRequesterCardPressed(application.Applicant), () => accept(false), () => accept(true)),
    }.OpenByButton()).Then(this, accept => ShowCustomApplicantMessageModal(application.Applicant, accept));

    private void ShowCustomApplicantMessageModal(SocialBasicInfo applicant, bool accept) =>
        ShowCustomApplicantMessageModal(this, applicant.GamerId, accept, Scene.GuildDetails, ReloadTableWithPlayerProfileData);

    /// <summary>Asks for a message to an applicant, and sends the answer. Profiles use it, too.</summary>
    /// <param name="answered">Called when the server has taken the answer.</param>
    internal static void ShowCustomApplicantMessageModal(Component screen, string applicant, bool accept, Scene from, Action answered)
    {
        if (accept && Player.GuildInfo?.MemberCount >= Settings.MaxMemberCount)
        {
            ErrorPopup.ShowAlertOne($"{InputGuildCustomMessage.DEFAULT_GUILD_APPLICANT_ACCEPT_TITLE}", $"{ServerTexts.GuildFull}",
                $"{LocalizedButtonStrings.OK_UPPERCASE}");
            return;
        }
        var title = accept ? InputGuildCustomMessage.DEFAULT_GUILD_APPLICANT_ACCEPT_TITLE : InputGuildCustomMessage.DEFAULT_GUILD_APPLICANT_REJECT_TITLE;
        // The server's letter names the guild and the decision.
        AskForMessage(screen, "Guild Applicant Modal", title, accept ? InputGuildCustomMessage.ACCEPT : InputGuildCustomMessage.REJECT, prefix: "",
            (message, refused) => accept
            ? DoRequestWithErrors(new GuildAcceptMemberRequest(applicant) { Message = message }, $"{GUILD_DETAILS_ACCEPTING}", Answered, refused)
            : DoRequestWithErrors(new GuildRejectMemberRequest(applicant) { Message = message }, $"{GUILD_DETAILS_DECLINING}", Answered, refused));

        void Answered()
        {
            if (accept) Analytics.Instance.GuildAccept(Player.GuildInfo!, applicant, $"{from}");
            else Analytics.Instance.GuildReject(Player.GuildInfo!, applicant, $"{from}");
            answered();
        }
    }

    private void OnRejectAllPressed() => Ask($"{GUILD_DETAILS_DECLINE_ALL}", $"{GUILD_DETAILS_DECLINE_ALL_BODY}", $"{GUILD_DETAILS_DECLINE_ALL}", () =>
    {
        // The event lists invitations, so each application is reported as one.
        var guild = Model.GuildInfo;
        Analytics.Instance.GuildRejectAll(guild,
            Model.JoinApplications.ConvertAll(application => new InboxGuildInvite(application.Applicant, guild, application.ApplyTime)),
            $"{Scene.GuildDetails}");
        return DoRequestWithErrors(new GuildRejectAllMembersRequest(), $"{GUILD_DETAILS_DECLINING}", ReloadTableWithPlayerProfileData);
    });

    /// <summary>After a refusal, too, the data may have changed.</summary>
    public override void OnRefresh(object? param)
    {
        if (Model.IsYourGuild && Player.InGuild && TableRect.DataSource is not null) ReloadTableWithPlayerProfileData();
    }

    private void ReloadTableWithPlayerProfileData()
    {
        Model.ReloadYourGuildInfo();
        ReloadTable();
    }

    // --- Other screens

    private void OnEditPressed()
    {
        Analytics.Instance.GuildNavigation(Scene.GuildDetails, Scene.GuildCreateEdit);
        SceneManager.Instance.PushScene(new GuildCreateEditSceneModel(Model.GuildInfo, isCreate: false));
    }

    private static void OnSharePressed()
    {
        ShareExternalManager.ShareGuild();
        Analytics.Instance.NavigationButtonPress("Share", $"{Scene.GuildDetails}", "Share", ShareExternalManager.AnalyticsResult);
    }

    private static void OnGuildMemberPressed(SocialBasicInfo member)
    {
        Analytics.Instance.GuildNavigation(Scene.GuildDetails, Scene.PlayerProfile, "View", member.GamerId);
        var profile = PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(member);
        profile.ShowViewGuildButton = false;
        SceneManager.Instance.PushScene(profile);
    }

    private static void OnJoinRequesterCardPressed(SocialBasicInfo applicant)
    {
        if (ModalManager.Instance.ModalIsActive) ModalManager.Instance.PopModal();
        Analytics.Instance.GuildNavigation(Scene.GuildDetails, Scene.PlayerProfile, "JoinRequest", applicant.GamerId);
        SceneManager.Instance.PushScene(PlayerProfileSceneModel.ViewProfileWithGuildJoinRequest(applicant));
    }

    // --- Questions

    private void Ask(string header, string body, string confirm, Func<IEnumerator> confirmed) =>
        AlertViewModalModel.Ask(header, body, $"{GUILD_DETAILS_CANCEL}", confirm).Then(this, isConfirmed =>
        {
            if (isConfirmed) StartRoutine(confirmed());
        });

    /// <param name="send">Gets the message, and what to call if the server refuses it.</param>
    private static void AskForMessage(Component screen, string analyticsName, LocalizedString title, LocalizedString button, string prefix,
        Func<string, Action<Error?>, IEnumerator> send) => screen.StartRoutine(InputGuildCustomMessage.Write(analyticsName, $"{title}", input =>
    {
        input.Setup($"{button}", $"{InputGuildCustomMessage.DEFAULT_GUILD_CUSTOM_MESSAGE_PLACEHOLDER}", "", sendDefaultTextIfBlank: false, 0,
            Settings.MaxDescriptionLength);
        input.PrefixString = prefix;
    }, send));
}
