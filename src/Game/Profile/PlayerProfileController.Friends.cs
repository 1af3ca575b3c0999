using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

// Friendship: requests, their answers, and its end.
public sealed partial class PlayerProfileController
{
    private const string RemoveFriendModal = "RemoveFriendModal";
    private const float CelebrationSeconds = 0.5f;

    private static readonly LocalizedString
        FRIEND_ADD_SENDING = LocalizedString.Create("FRIEND_ADD_SENDING", "Sending Request..."),
        FRIEND_ADD_REMOVE_TITLE = LocalizedString.Create("FRIEND_ADD_REMOVE_TITLE", "REMOVE FRIEND?"),
        FRIEND_ADD_REMOVE_BODY_FORMAT =
            LocalizedString.Create("FRIEND_ADD_REMOVE_BODY_FORMAT", "Are you sure you want to remove {0} as a friend? This action can't be undone."),
        FRIEND_ADD_REMOVING = LocalizedString.Create("FRIEND_ADD_REMOVING", "Removing Friend..."),
        REMOVE = LocalizedString.Create("REMOVE", "REMOVE"),
        FRIEND_REQUEST_HEADER = LocalizedString.Create("FRIEND_REQUEST_HEADER", "Friend Request");

    /// <summary>Hearts and confetti for a new friend.</summary>
    [Set] public required SceneObject Celebration { get; init; }

    private Profile.SocialBasicInfo Card => Model.SocialBasicInfo!;
    private bool IsFriend => You.Friends?.ContainsKey(GamerId) == true;

    private void SetupFriendActions()
    {
        CollectionSectionView.AddFriendButton.Setup(_ => AddFriendPressed());
        Model.HasSentFriendRequest &= !IsFriend;
        if (Model.HasSentFriendRequest) CollectionSectionView.SentFriendInvite();
        if (Model.HasSentGuildInvite) CollectionSectionView.SentGuildInvite();
        ShowRequest();
    }

    /// <summary>While the profile is open, its player may join or leave a guild, get another rank there, or begin or end the friendship.</summary>
    private void OnProfileUpdated(Profile.Player changes)
    {
        if (!_setupComplete) return;
        if (Model.IsYou)
        {
            if (changes.IsSet(nameof(changes.GuildBasicInfo))) ShowOwnGuild();
            return;
        }
        if (changes.Friends is { } friends)
        {
            if (friends.ContainsKey(GamerId)) CollectionSectionView.ShowFriendship();
            // A request that was sent still waits for its answer.
            else if (!CollectionSectionView.AddFriendButton.Disabled) CollectionSectionView.SentRemoveFriend();
        }
        ShowRequest();
        if (!changes.IsSet(nameof(changes.GuildBasicInfo)) && !changes.IsSet(nameof(changes.GuildMembers))) return;
        if (You.GuildMembers?.Find(mate => mate.GamerId == GamerId)?.GuildBasicInfo is { } guild && guild.GuildId == Player.GuildInfo?.GuildId)
            Player.GuildBasicInfo = guild;
        ShowGuild();
    }

    /// <summary>The guild is also shown beside the player's name, and among the standings.</summary>
    private void ShowOwnGuild()
    {
        PlayerInfo.Setup(Player.GetSocialBasicInfo(), AssetLoader, []);
        ShowGuild();
        ShowEvents();
    }

    /// <summary>Offers to answer the request from which the profile was opened, until somebody has.</summary>
    private void ShowRequest()
    {
        if (Model.FriendRequest is not null && You.FriendRequests?.Exists(request => request.Inviter.GamerId == GamerId) == true)
            ShowRequest(FRIEND_REQUEST_HEADER, () => StartRoutine(OnRequestAcceptCR()), () => StartRoutine(OnRequestRejectedCR()));
        else if (Model.IsGuildJoinRequest && You.InboxGuildApplications?.Exists(application => application.Applicant.GamerId == GamerId) == true)
            ShowRequest(GUILD_REQUEST_HEADER, () => AnswerApplicant(accept: true), () => AnswerApplicant(accept: false));
        else
        {
            FriendRequestView.Object.Active = false;
            VerticalScrollRect.Rect.OffsetMin = Vector2.Zero;
        }
    }

    /// <summary>Shows the strip for the answer, and ends the list above it.</summary>
    private void ShowRequest(LocalizedString header, Action accept, Action reject)
    {
        FriendRequestView.Object.Active = true;
        VerticalScrollRect.Rect.OffsetMin = new(0, FriendRequestView.Rect.Height);
        FriendRequestView.HeaderText.Text = $"{header}";
        FriendRequestView.AcceptButton.Setup(_ => accept());
        FriendRequestView.RejectButton.Setup(_ => reject());
    }

    private void AddFriendPressed()
    {
        if (!IsFriend)
        {
            if (!FriendErrors.ExplainIfFull()) StartRoutine(PerformAddFriend());
        }
        else StartRoutine(PerformRemoveFriend());
    }

    private IEnumerator PerformAddFriend()
    {
        var response = ThriftServer.Instance.SendWithErrors(new InviteFriendRequest(GamerId));
        yield return response.Blocking($"{FRIEND_ADD_SENDING}");
        if (response.Error is { } error)
        {
            FriendErrors.ShowInviteError(error, Player.BasicInfo!.Display);
            yield break;
        }
        Analytics.Instance.FriendRequestSent($"{Scene.PlayerProfile}", "", Card);
        // If the other player had asked first, they are friends now.
        Model.HasSentFriendRequest = !IsFriend;
        if (IsFriend) CollectionSectionView.ShowFriendship();
        else CollectionSectionView.SentFriendInvite();
    }

    private IEnumerator PerformRemoveFriend()
    {
        Analytics.Instance.NavigationButtonPress($"{Scene.PlayerProfile}", "", RemoveFriendModal, "", GamerId, "");
        var question = AlertViewModalModel.Ask(
            $"{FRIEND_ADD_REMOVE_TITLE}", FRIEND_ADD_REMOVE_BODY_FORMAT.Format(RichText.Escape(ProfileSummaryView.NameOf(Player))),
            $"{LocalizedButtonStrings.CANCEL_UPPERCASE}", $"{REMOVE}");
        yield return question;
        if (!question.Value) yield break;
        var response = ThriftServer.Instance.Send(new RemoveFriendRequest(GamerId));
        yield return response.Blocking($"{FRIEND_ADD_REMOVING}");
        if (response.Payload is null) yield break;
        Analytics.Instance.FriendRemove(Card, $"{Scene.PlayerProfile}");
        Model.HasSentFriendRequest = false;
        CollectionSectionView.SentRemoveFriend();
    }

    private IEnumerator OnRequestAcceptCR()
    {
        var response = ThriftServer.Instance.SendWithErrors(new AcceptFriendRequest(GamerId));
        yield return response.Blocking($"{FriendErrors.FRIEND_REQUEST_ACCEPTING}");
        if (response.Error is { } error)
        {
            FriendErrors.ShowAcceptError(error, Card.DisplayWithTag);
            PollingManager.Instance.ForcePollAll();
        }
        else
        {
            Analytics.Instance.FriendRequestAccept(Card, $"{Scene.PlayerProfile}");
            Celebration.Active = true;
            using (BlockableEventSystem.Instance.SceneInputBlocker()) yield return Wait.Seconds(CelebrationSeconds);
        }
        Screens.PopScene();
    }

    private IEnumerator OnRequestRejectedCR()
    {
        var response = ThriftServer.Instance.Send(new RejectFriendRequest(GamerId));
        yield return response.Blocking($"{FriendErrors.FRIEND_REQUEST_REJECTING}");
        if (response.Payload is null) yield break;
        Analytics.Instance.FriendRequestReject(Card, $"{Scene.PlayerProfile}", $"{Guid.NewGuid()}");
        Screens.PopScene();
    }
}
