using QV.Protocol;

namespace QV;

/// <summary>Shows what skins and their shards have turned into that the player had already. They are claimed as soon as the model is made.</summary>
public sealed class AutoDustModalModel : SceneModel
{
    public ThriftServer.Response<AutoDustClaimResponse> Response { get; } = ThriftServer.Instance.Send(new AutoDustClaimRequest());

    public override Scene Scene => Scene.AutoDust;
    public override bool IsModal => true;
}
