using QV.Protocol;

namespace QV.Server;

/// <summary>Handles the return from the publisher's app, in which the player has created an account.</summary>
public sealed class LinkPublisherAccount : Handler<TheQuorvikProfileRequest, TheQuorvikProfileResponse>
{
    public override TheQuorvikProfileResponse Handle(TheQuorvikProfileRequest request, Player player)
    {
        player.Profile.BasicInfo!.IsLinkedToTheQuorvik = true;
        return new();
    }
}
