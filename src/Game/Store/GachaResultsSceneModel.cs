using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Shows the contents of a pack one by one.</summary>
/// <param name="rewards">The best ones get a larger entrance.</param>
public sealed class GachaResultsSceneModel(GachaOffer offer, IReadOnlyList<(Reward Reward, bool IsBest)> rewards) : SceneModel
{
    public GachaOffer Offer => offer;
    public IReadOnlyList<(Reward Reward, bool IsBest)> Rewards => rewards;

    public override Scene Scene => Scene.GachaResults;
    public override bool IsModal => true;
    public override Interruptions Interruptions => Interruptions.None;
    public override string AnalyticsDetails => offer.GachaOfferId;
}
