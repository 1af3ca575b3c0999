using QV.Protocol;

namespace QV.Server;

public sealed class LinkVelka : Handler<VelkaAuthRequest, VelkaAuthResponse>
{
    public override VelkaAuthResponse Handle(VelkaAuthRequest request, Player player)
    {
        if (request.Code.Length > 0) player.Profile.BasicInfo!.IsLinkedToTheQuorvik = true;
        return new();
    }
}
