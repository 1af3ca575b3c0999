using QV.Protocol;

namespace QV.Server;

[Path(ProtocolConstants.PollSocialDataUrl)]
public sealed class PollSocialData : Handler<PollSocialDataRequest, PollSocialDataResponse>
{
    public override PollSocialDataResponse Answer(PollSocialDataRequest ask, Player player) => new();
}
