using QV.Protocol;

namespace QV.Server;

/// <summary>The player comes back from the maker's app, where it has made its account.</summary>
public sealed class ReturnFromMaker : Handler<TheQuorvikProfileRequest, TheQuorvikProfileResponse>
{
    public override TheQuorvikProfileResponse Answer(TheQuorvikProfileRequest ask, Player player)
    {
        player.Profile.BasicInfo!.IsLinkedToTheQuorvik = true;
        return new();
    }
}
