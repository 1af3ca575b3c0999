using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Shows the contents of a pack one by one.</summary>
/// <param name="best">The rewards that the reveal makes more of.</param>
public sealed class GachaResultsSceneModel(GachaOffer offer, IReadOnlyList<Reward> rewards, IReadOnlySet<Reward> best) : SceneModel
{
    public GachaOffer Offer => offer;
    public IReadOnlyList<Reward> Rewards => rewards;

    public override Scene Scene => Scene.GachaResults;
    public override bool IsModal => true;
    public override string AnalyticsDetails => offer.GachaOfferId;

    public bool IsBest(Reward reward) => best.Contains(reward);
}
