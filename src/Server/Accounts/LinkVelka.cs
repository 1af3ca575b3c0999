using QV.Protocol;

namespace QV.Server;

public sealed class LinkVelka : Handler<VelkaAuthRequest, VelkaAuthResponse>
{
    public override VelkaAuthResponse Answer(VelkaAuthRequest ask, Player player)
    {
        if (ask.Code.Length > 0) player.Profile.BasicInfo!.IsLinkedToTheQuorvik = true;
        return new();
    }
}
