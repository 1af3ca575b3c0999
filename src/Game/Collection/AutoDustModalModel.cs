using QV.Protocol;

namespace QV;

/// <summary>Shows which duplicate skins and shards were converted. Creating the model claims the results.</summary>
public sealed class AutoDustModalModel : SceneModel
{
    public ThriftServer.Response<AutoDustClaimResponse> Response { get; } = ThriftServer.Instance.Send(new AutoDustClaimRequest());

    public override Scene Scene => Scene.AutoDust;
    public override bool IsModal => true;
}
