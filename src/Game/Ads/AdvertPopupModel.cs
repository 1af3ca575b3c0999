using QV.Config;

namespace QV;

/// <param name="sketch">The template of the sketch.</param>
/// <param name="offer">What the player gets for watching it, if a shop sells it.</param>
/// <param name="reward">What the player gets otherwise.</param>
public sealed class AdvertPopupModel(string sketch, CardOffer? offer = null, LocalizedString? reward = null) : SceneModel
{
    public string Sketch => sketch;
    public CardOffer? Offer => offer;
    public LocalizedString? Reward => reward;

    /// <summary>Whether the player has watched the whole sketch.</summary>
    public bool IsEarned { get; set; }

    public override Scene Scene => Scene.AdvertPopup;
    public override string AnalyticsDetails => sketch;
}
