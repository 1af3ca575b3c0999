using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Explains why a friendship can't begin, and has the texts that the friends screen shares with profiles.</summary>
public sealed class FriendErrors : IStaticLocalizer
{
    public static readonly LocalizedString
        FRIEND_REQUEST_ACCEPTING = LocalizedString.Create("FRIEND_REQUEST_ACCEPTING", "Accepting..."),
        FRIEND_REQUEST_REJECTING = LocalizedString.Create("FRIEND_REQUEST_REJECTING", "Rejecting...");

    private static readonly LocalizedString
        MaxFriendsTitle = LocalizedString.Create("FRIEND_ADD_MAX_FRIENDS_TITLE", "MAX FRIENDS"),
        MaxFriendsBody = LocalizedString.Create("FRIEND_ADD_MAX_FRIENDS_BODY", "You are at max friends. Free up some slots to add new friends."),
        NotAllowedTitle = LocalizedString.Create("FRIEND_ADD_REQUEST_NOT_ALLOWED_TITLE", "REQUEST NOT ALLOWED"),
        ListFullTitle = LocalizedString.Create("FRIEND_REQUEST_FRIEND_LIST_FULL_TITLE", "FRIEND LIST FULL"),
        ListFullBody = LocalizedString.Create("FRIEND_REQUEST_FRIEND_LIST_FULL_BODY_FORMAT",
            "{0}'s friend list is full, and they can no longer accept new friends.");

    /// <summary>Tells players that they can't invite anybody while their friend list is full.</summary>
    /// <returns>Whether it is.</returns>
    public static bool ExplainIfFull()
    {
        if (ProfileManager.Player is not { } player || !(player.Friends?.Count >= player.MaxFriends)) return false;
        Alert($"{MaxFriendsTitle}", $"{MaxFriendsBody}");
        return true;
    }

    /// <param name="name">The invited player.</param>
    public static void ShowInviteError(Error error, string name) =>
        Show(error, NotAllowedTitle, name, theirs: ErrorReason.Invite_InsufficientFriendSlots, yours: ErrorReason.Invite_InviterInsufficientFriendSlots);

    /// <param name="name">The player who has sent the request.</param>
    public static void ShowAcceptError(Error error, string name) =>
        Show(error, ListFullTitle, name, theirs: ErrorReason.Invite_InviterInsufficientFriendSlots, yours: ErrorReason.Invite_InsufficientFriendSlots);

    private static void Show(Error error, LocalizedString title, string name, ErrorReason theirs, ErrorReason yours)
    {
        if (error.ErrorReason == theirs) Alert($"{title}", ListFullBody.Format(RichText.Escape(name)));
        else if (error.ErrorReason == yours) Alert($"{MaxFriendsTitle}", $"{MaxFriendsBody}");
        else ErrorPopup.Refused(error.PlayerText);
    }

    private static void Alert(string title, string body) => ErrorPopup.ShowAlertOne(title, body, $"{ErrorPopup.ERROR_POPUP_OK}");
}
