using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Lets the player change what others read on the profile.</summary>
public sealed class ProfileEditSceneController : SceneController<ProfileEditSceneModel>, IStaticLocalizer
{
    private static readonly LocalizedString
        PROFILE_EDIT_BLANK_LOCATION = LocalizedString.Create("PROFILE_EDIT_BLANK_LOCATION", "CHOOSE LOCATION"),
        PROFILE_EDIT_REQUIRED = LocalizedString.Create("PROFILE_EDIT_REQUIRED", "required"),
        PROFILE_INVITATION_TYPE_ALLOW = LocalizedString.Create("PROFILE_INVITATION_TYPE_ALLOW", "GUILD INVITES OK"),
        PROFILE_INVITATION_TYPE_BLOCK = LocalizedString.Create("PROFILE_INVITATION_TYPE_BLOCK", "NO GUILD INVITES"),
        PROFILE_SAVING = LocalizedString.Create("PROFILE_SAVING", "SAVING...");

    [Set] public required LimitedTextField Description { get; init; }
    [Set] public required LocationView LocationView { get; init; }
    [Set] public required Label LocationText { get; init; }
    [Set] public required Label LocationErrorText { get; init; }
    [Set] public required DarkenButton LocationButton { get; init; }
    [Set] public required Label InvitationTypeText { get; init; }

    private bool HasLocation => Model.LocationId != "" && Model.LocationId != ConfigManager.Data.GuildSettings.UnknownLocationId;

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        Description.Setup(Model.Description, 0, ConfigManager.Data.Settings.PlayerBioMaxLength, TextInputFilter.ValidateInputAllowEmoji);
        Description.Field.OnChanged.Add(text => Model.Description = text);
        LocationButton.Setup(_ => LocationPicker.Open(Model.LocationId, showAny: false).Then(this, OnLocationChosen));
        ShowLocation();
        ShowInvitationType();
        StartRoutine(SetupTutorial());
        yield break;
    }

    /// <summary>Called by both arrows, since there are only two choices.</summary>
    public void ChangeInvitationType()
    {
        Model.InvitationType = Model.InvitationType == InvitationType.Allow ? InvitationType.Block : InvitationType.Allow;
        ShowInvitationType();
    }

    /// <summary>Called by the buttons of the scene.</summary>
    public void Cancel() => BackButtonCallback();

    /// <inheritdoc cref="Cancel"/>
    public void Save()
    {
        LocationErrorText.Text = HasLocation ? "" : $"{PROFILE_EDIT_REQUIRED}";
        if (Description.Check(checkMin: true) && HasLocation) StartRoutine(SaveBio());
    }

    private IEnumerator SaveBio()
    {
        var (former, bio) = (ProfileManager.Player.Bio, new Bio(Model.LocationId, Description.Value, Model.InvitationType));
        var response = ThriftServer.Instance.Send(new ProfileEditRequest(bio));
        yield return response.Blocking($"{PROFILE_SAVING}");
        // Without a payload, the request was refused. The player has already read so.
        if (response.Payload is null) yield break;
        Analytics.Instance.ProfileBioEdit(bio, former);
        SceneManager.Instance.PopScene();
    }

    private void OnLocationChosen(string locationId)
    {
        Model.LocationId = locationId;
        LocationErrorText.Text = "";
        ShowLocation();
    }

    private void ShowLocation()
    {
        LocationView.Setup(HasLocation ? ConfigManager.Data.Locations.GetValueOrDefault(Model.LocationId) : null, AssetLoader, []);
        if (LocationText.Text == "") LocationText.Text = $"{PROFILE_EDIT_BLANK_LOCATION}";
    }

    private void ShowInvitationType() =>
        InvitationTypeText.Text = $"{(Model.InvitationType == InvitationType.Allow ? PROFILE_INVITATION_TYPE_ALLOW : PROFILE_INVITATION_TYPE_BLOCK)}";
}
