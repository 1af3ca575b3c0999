using QV.Protocol;

namespace QV.Server;

/// <summary>Stores the player's bio. Clients also send this request after a change of language, to get the new configuration from the headers.</summary>
public sealed class EditProfile : Handler<ProfileEditRequest, ProfileEditResponse>
{
    public override ProfileEditResponse Handle(ProfileEditRequest request, Player player)
    {
        var limit = player.Game.Config.Settings.PlayerBioMaxLength;
        if (TextLength.IsTooLong(request.Bio.DescriptionDisplay, limit)) throw new Refusal($"a bio has at most {limit} characters");
        player.Profile.Bio = request.Bio;
        return new();
    }
}
