using QV.Protocol;

namespace QV;

/// <summary>Opens the crates of the player, and shows what was in them.</summary>
public sealed class CrateRedeemModalModel : SceneModel
{
    /// <param name="results">A sample, for which nothing is sent.</param>
    public CrateRedeemModalModel(IReadOnlyList<CrateResult>? results = null)
    {
        // The request is sent at once, so the player has to see the results, even if other modals are closed before.
        Response = results is null ? ThriftServer.Instance.Send(new CrateRedeemRequest()) : null;
        (Results, Dismissible) = (results ?? [], false);
    }

    /// <summary>Null for samples.</summary>
    public ThriftServer.Response<CrateRedeemResponse>? Response { get; }

    public IReadOnlyList<CrateResult> Results { get; set; }

    public override Scene Scene => Scene.CrateRedeem;
    public override bool IsModal => true;
}
