using QV.Protocol;

namespace QV;

/// <summary>Opens the crates of the player, and shows what was in them. The request is sent at once.</summary>
/// <param name="results">A sample, for which nothing is sent.</param>
public sealed class CrateRedeemModalModel(IReadOnlyList<CrateResult>? results = null) : SceneModel
{
    /// <summary>Null for samples.</summary>
    public ThriftServer.Response<CrateRedeemResponse>? Response { get; } = results is null ? ThriftServer.Instance.Send(new CrateRedeemRequest()) : null;

    public IReadOnlyList<CrateResult> Results { get; set; } = results ?? [];

    public override Scene Scene => Scene.CrateRedeem;
    public override bool IsModal => true;
}
