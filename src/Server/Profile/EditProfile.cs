using QV.Protocol;

namespace QV.Server;

/// <summary>Stores the player's bio. Clients also send this request after a change of language, to get the new configuration from the headers.</summary>
public sealed class EditProfile : Handler<ProfileEditRequest, ProfileEditResponse>
{
    public override ProfileEditResponse Handle(ProfileEditRequest request, Player player)
    {
        var (bio, config, former) = (request.Bio, player.Game.Config, player.Profile.Bio);
        // What is already stored stays valid when the rules change.
        if (bio.DescriptionDisplay != former?.DescriptionDisplay)
            bio.DescriptionDisplay = PlayerTexts.Check(bio.DescriptionDisplay, 0, config.Settings.PlayerBioMaxLength, player);
        if (bio.LocationId.Length > 0 && bio.LocationId != former?.LocationId
            && (!config.Locations.TryGetValue(bio.LocationId, out var location) || location.HideInUi)) throw new Refusal($"there is no place {bio.LocationId}");
        if (!Enum.IsDefined(bio.InvitationType)) throw new Refusal($"there is no way to invite {bio.InvitationType}");
        player.Profile.Bio = bio;
        return new();
    }
}
