using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>The ally: the player can thank a friend, or send a friend request to others.</summary>
public sealed partial class MissionSuccessSceneController
{
    private static readonly LocalizedString MISSION_SUCCESS_ADD_FRIEND = LocalizedString.Create("MISSION_SUCCESS_ADD_FRIEND", "ADD FRIEND");
    private static readonly LocalizedString MISSION_SUCCESS_ADD_FRIEND_SENT = LocalizedString.Create("MISSION_SUCCESS_ADD_FRIEND_SENT", "MESSAGE SENT");
    private static readonly LocalizedString MISSION_SUCCESS_THANK_FRIEND = LocalizedString.Create("MISSION_SUCCESS_THANK_FRIEND", "THANK FRIEND?");
    private static readonly LocalizedString MISSION_SUCCESS_THANK_FRIEND_SENT = LocalizedString.Create("MISSION_SUCCESS_THANK_FRIEND_SENT", "GIFT SENT");
    private static readonly LocalizedString MISSION_SUCCESS_THANK_GUILDMATE = LocalizedString.Create("MISSION_SUCCESS_THANK_GUILDMATE", "THANK GUILD MATE?");
    private static readonly LocalizedString MISSION_SUCCESS_THANK_GUILDMATE_SENT = LocalizedString.Create("MISSION_SUCCESS_THANK_GUILDMATE_SENT", "GIFT SENT");
    private static readonly LocalizedString MISSION_SUCCESS_RANK_FORMAT = LocalizedString.Create("MISSION_SUCCESS_RANK_FORMAT", "RANK: {0}");
    private static readonly LocalizedString MISSION_SUCCESS_THANK_GUILD_MEMBER_FORMAT = LocalizedString.Create("MISSION_SUCCESS_THANK_GUILD_MEMBER_FORMAT",
        "Thank your Guild Mate to send them {0:N0} {1}");
    private static readonly LocalizedString MISSION_SUCCESS_ADVENTURER_RECEIVED_FORMAT = LocalizedString.Create("MISSION_SUCCESS_ADVENTURER_RECEIVED_FORMAT",
        "Your Adventurer received {0:N0} {1}");
    private static readonly LocalizedString MISSION_SUCCESS_AT_MAX_FRIENDS = LocalizedString.Create("MISSION_SUCCESS_AT_MAX_FRIENDS", "AT MAX FRIENDS");
    private static readonly LocalizedString MISSION_SUCCESS_WHEN_ACCEPTS_FORMAT = LocalizedString.Create("MISSION_SUCCESS_WHEN_ACCEPTS_FORMAT",
        "When {0} accepts, you will receive {1:N0} {2}");
    private static readonly LocalizedString MISSION_SUCCESS_THANK_FRIEND_FORMAT = LocalizedString.Create("MISSION_SUCCESS_THANK_FRIEND_FORMAT",
        "Thank your friend for aiding you in battle in order to send them {0:N0} {1}");

    private static readonly LocalizedString MISSION_SUCCESS_NO_MORE_FRIENDS = LocalizedString.Create("MISSION_SUCCESS_NO_MORE_FRIENDS",
        "This adventurer takes no more friends.");

    private HeroCard? _helperHeroCard;

    [Set] public required Group HelperSection { get; init; }
    [Set] public required LayoutRect HelperCardRoot { get; init; }

    /// <summary>All but the card.</summary>
    [Set] public required Group HelperRightPane { get; init; }

    [Set] public required Label HelperName { get; init; }
    [Set] public required Label HelperRank { get; init; }
    [Set] public required Label HelperHonorPoints { get; init; }
    [Set] public required DarkenButton AddFriendButton { get; init; }
    [Set] public required Label AddFriendText { get; init; }

    /// <summary>Highlights the button during the tutorial.</summary>
    [Set] public required SceneObject AddFriendHighlight { get; init; }

    private bool HelperIsGuildMate => Player.InGuild && Player.GuildMembers?.Exists(mate => mate.GamerId == Model.Helper!.GamerId) == true;
    private bool HelperIsFriend => Player.Friends?.ContainsKey(Model.Helper!.GamerId) == true;
    private static int FriendCount => Player.Friends?.Count ?? 0;

    private void SetupHelperSection()
    {
        AddFriendHighlight.Active = false;
        if (Model.Helper is not { } helper) return;
        _helperHeroCard = ChromeManager.Instance.Cards.MediumCardForHero(helper.GetProfileHero(Data));
        _helperHeroCard.Button.Enabled = false;
        _helperHeroCard.Rect.SetParentAndFill(HelperCardRoot.Object);
        HelperName.Text = helper.DisplayWithTag;
        HelperRank.Text = MISSION_SUCCESS_RANK_FORMAT.Format(Data.PlayerLevelCurveAt(helper.Level).Display);

        var settings = Data.Settings;
        var honor = $"{Data.Currencies.GetValueOrDefault(settings.HonorPointsCurrencyId)?.Display}";
        if (HelperIsGuildMate)
        {
            SetupButton(MISSION_SUCCESS_THANK_GUILDMATE, MISSION_SUCCESS_THANK_GUILDMATE_SENT, Thank);
            HelperHonorPoints.Text = MISSION_SUCCESS_THANK_GUILD_MEMBER_FORMAT.Format(settings.GuildHonorPoints, honor);
        }
        else if (HelperIsFriend)
        {
            SetupButton(MISSION_SUCCESS_THANK_FRIEND, MISSION_SUCCESS_THANK_FRIEND_SENT, Thank);
            HelperHonorPoints.Text = MISSION_SUCCESS_THANK_FRIEND_FORMAT.Format(settings.FriendHonorPoints, honor);
        }
        else
        {
            SetupButton(MISSION_SUCCESS_ADD_FRIEND, MISSION_SUCCESS_ADD_FRIEND_SENT, Invite);
            HelperHonorPoints.Text = MISSION_SUCCESS_ADVENTURER_RECEIVED_FORMAT.Format(settings.StrangerHonorPoints, honor);
            if (FriendCount >= Player.Stats?.MaxFriends)
            {
                Model.AddFriendButtonActive = false;
                AddFriendButton.Disabled = true;
                AddFriendText.Text = $"{MISSION_SUCCESS_AT_MAX_FRIENDS}";
            }
            // Players who have never had a friend have no statistics yet.
            else if ((Player.SocialStats?.FriendsHighWatermark ?? 0) == FriendCount)
                HelperHonorPoints.Text = MISSION_SUCCESS_WHEN_ACCEPTS_FORMAT.Format(helper.DisplayWithTag, settings.HonorPointsPerFriendSlot, honor);
        }
    }

    private void SetupButton(LocalizedString offer, LocalizedString done, Func<ThriftServer.BaseResponse> act)
    {
        ShowButton(offer, done);
        AddFriendButton.Setup(_ => StartRoutine(Use(offer, done, act)));
    }

    private void ShowButton(LocalizedString offer, LocalizedString done)
    {
        AddFriendText.Text = Model.AddFriendButtonActive ? $"{offer}" : $"{done}";
        AddFriendButton.Disabled = !Model.AddFriendButtonActive;
    }

    /// <summary>Restores the button's offer if the server refuses the request.</summary>
    private IEnumerator Use(LocalizedString offer, LocalizedString done, Func<ThriftServer.BaseResponse> act)
    {
        Model.AddFriendButtonActive = false;
        AddFriendHighlight.Active = false;
        ShowButton(offer, done);
        var response = act();
        yield return response;
        if (!response.Failed) yield break;
        Model.AddFriendButtonActive = true;
        ShowButton(offer, done);
        // The transport has shown all other errors.
        if (response is not ThriftServer.BaseResponseWithErrors { Error: { } error }) yield break;
        if (error.ErrorReason == ErrorReason.Invite_InsufficientFriendSlots)
            ErrorPopup.ShowAlertOne($"{LocalizedButtonStrings.ERROR}", $"{MISSION_SUCCESS_NO_MORE_FRIENDS}", $"{LocalizedButtonStrings.OK_UPPERCASE}");
        else FriendErrors.ShowInviteError(error, Model.Helper!.DisplayWithTag);
    }

    private ThriftServer.BaseResponse Invite()
    {
        Analytics.Instance.FriendRequestSent(Model.MissionId, Model.MissionInstanceId, Model.Helper!);
        return ThriftServer.Instance.SendWithErrors(new InviteFriendRequest(Model.Helper!.GamerId));
    }

    private ThriftServer.BaseResponse Thank()
    {
        Analytics.Instance.FriendThank(Model.Helper!, $"{Scene.MissionSuccess}");
        return ThriftServer.Instance.Send(new ThankFriendRequest(Model.MissionInstanceId));
    }

    /// <summary>Shows the tutorial about friends after its mission.</summary>
    private void PointAtAddFriend()
    {
        if (!TutorialManager.Instance.IsTutorialState(AddFriendLesson) || Model.MissionId != Data.TutorialOverrides.AddFriendMission || Model.Helper is null)
            return;
        if (HelperIsGuildMate || HelperIsFriend || FriendCount >= Player.Stats?.MaxFriends) return;
        if (Data.Toasts.ContainsKey(AddFriendToast)) ChromeManager.Instance.Chrome.QueueConfigToast(AddFriendToast);
        AddFriendHighlight.Active = true;
    }

    private void ReleaseHelperCard()
    {
        _helperHeroCard.Live()?.Destroy();
        _helperHeroCard = null;
    }
}
