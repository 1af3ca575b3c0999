using QV.Protocol;

namespace QV.Server;

/// <summary>Also what the client sends to have its configuration in another language: the headers do that.</summary>
public sealed class EditProfile : Handler<ProfileEditRequest, ProfileEditResponse>
{
    public override ProfileEditResponse Answer(ProfileEditRequest ask, Player player)
    {
        var limit = player.Realm.Config.Settings.PlayerBioMaxLength;
        if (ask.Bio.DescriptionDisplay.Length > limit) throw new Refusal(ErrorReason.Unknown, $"more than {limit} characters are no bio");
        player.Profile.Bio = ask.Bio;
        return new();
    }
}
