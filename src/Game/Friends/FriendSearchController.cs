using System.Collections;
using QV.Config;
using QV.Protocol;
using QV.Server;
using Vantorial.Engine;

namespace QV;

/// <summary>Finds other players by name. Also shows the player's own name, to pass it on.</summary>
public sealed class FriendSearchController : Component, IStaticLocalizer
{
    private static readonly LocalizedString
        FRIEND_SEARCH_HEADER = LocalizedString.Create("FRIEND_SEARCH_HEADER", "FRIEND SEARCH"),
        FRIEND_SEARCH_YOUR_USERNAME = LocalizedString.Create("FRIEND_SEARCH_YOUR_USERNAME", "Your username: "),
        FRIEND_SEARCH_CANNOT_ADD_TITLE = LocalizedString.Create("FRIEND_SEARCH_CANNOT_ADD_TITLE", "CANNOT ADD FRIEND"),
        FRIEND_SEARCH_CANNOT_ADD_BODY = LocalizedString.Create("FRIEND_SEARCH_CANNOT_ADD_BODY", "You cannot add yourself as a friend."),
        FRIEND_SEARCH_CONTINUE = LocalizedString.Create("FRIEND_SEARCH_CONTINUE", "Continue"),
        FRIEND_SEARCH_SEARCHING = LocalizedString.Create("FRIEND_SEARCH_SEARCHING", "Searching..."),
        FRIEND_SEARCH_NOT_FOUND_TITLE = LocalizedString.Create("FRIEND_SEARCH_NOT_FOUND_TITLE", "FRIEND NOT FOUND"),
        FRIEND_SEARCH_NOT_FOUND_BODY_FORMAT = ServerTexts.NameUnknown;

    [Set] public required InputField InputField { get; init; }
    [Set] public required Label UsernameLabel { get; init; }
    [Set] public required Label UsernameText { get; init; }
    [Set] public required DarkenButton SearchButton { get; init; }
    [Set] public required DarkenButton ShareButton { get; init; }
    [Set] public required SceneObject SectionHeader { get; init; }

    /// <summary>The field and the player's own name.</summary>
    [Set] public required SceneObject Panel { get; init; }

    /// <summary>The parent of objects that are out of view.</summary>
    [Set] public required SceneObject PrefabContainer { get; init; }

    public ITableDataSourceSectionProvider Section { get; private set; } = null!;

    private static string OwnName => ProfileManager.Player.BasicInfo!.Display;

    private string SearchedName => InputField.Text.Trim();

    public void Setup()
    {
        Section = new ObjectSection(PrefabContainer) { Header = SectionHeader, Item = Panel, Spacing = FriendRequestsController.SectionSpacing };
        SectionHeader.NeedBelow<Label>(inactiveToo: true).Text = $"{FRIEND_SEARCH_HEADER}";
        UsernameLabel.Text = $"{FRIEND_SEARCH_YOUR_USERNAME}".TrimEnd();
        UsernameText.Text = string.IsNullOrWhiteSpace(OwnName) ? "--" : OwnName.Trim();
        // One more, so that a name that is too long isn't cut to somebody else's.
        (InputField.Limit, InputField.Validator) = (ConfigManager.Data.Settings.PlayerDisplayMaxLength + 1, TextInputFilter.ValidateInput);
        InputField.OnChanged.Add(_ => UpdateState());
        InputField.OnEnded.Add(why =>
        {
            if (why == EditEnd.Enter) OnSearchButtonPressed();
        });
        SearchButton.Setup(_ => OnSearchButtonPressed());
        ShareButton.Setup(static _ => OnSharePressed());
        UpdateState();
    }

    private void UpdateState() => SearchButton.Disabled = SearchedName == "";

    private void OnSearchButtonPressed()
    {
        if (SearchedName == "") return;
        if (SearchedName == OwnName)
            ErrorPopup.ShowAlertOne($"{FRIEND_SEARCH_CANNOT_ADD_TITLE}", $"{FRIEND_SEARCH_CANNOT_ADD_BODY}", $"{FRIEND_SEARCH_CONTINUE}");
        else StartRoutine(Search(SearchedName));
    }

    private static IEnumerator Search(string name)
    {
        var response = ThriftServer.Instance.SendWithErrors(new SearchPlayerRequest(name));
        yield return response.Blocking($"{FRIEND_SEARCH_SEARCHING}");
        if (response.Error is { ErrorReason: not ErrorReason.PlayerDisplay_NotFound } error) ErrorPopup.Refused(error.PlayerText);
        else if (response.Payload?.Player is not { } found)
        {
            var body = FRIEND_SEARCH_NOT_FOUND_BODY_FORMAT.Format(RichText.Escape(name));
            ErrorPopup.ShowAlertOne($"{FRIEND_SEARCH_NOT_FOUND_TITLE}", body, $"{FRIEND_SEARCH_CONTINUE}");
        }
        else
        {
            Analytics.Instance.NavigationButtonPress($"{Scene.FriendManagement}", "FriendSearch", $"{Scene.PlayerProfile}", "", "", found.GamerId);
            SceneManager.Instance.PushScene(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(found));
        }
    }

    private static void OnSharePressed()
    {
        ShareExternalManager.ShareGamer();
        Analytics.Instance.NavigationButtonPress("Share", "FriendSearch", "Share", ShareExternalManager.AnalyticsResult);
    }
}
