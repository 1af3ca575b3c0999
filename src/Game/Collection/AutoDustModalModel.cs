using QV.Protocol;

namespace QV;

/// <summary>Shows which duplicate skins and shards were converted.</summary>
public sealed class AutoDustModalModel(ThriftServer.Response<AutoDustClaimResponse> response) : SceneModel
{
    /// <summary>Claims the results immediately. So the player has to see them, even if other modals are closed before.</summary>
    public AutoDustModalModel() : this(ThriftServer.Instance.Send(new AutoDustClaimRequest())) => Dismissible = false;

    public ThriftServer.Response<AutoDustClaimResponse> Response => response;

    public override Scene Scene => Scene.AutoDust;
    public override bool IsModal => true;
}
