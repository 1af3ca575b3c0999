namespace QV;

/// <param name="sketch">The template of the sketch.</param>
public sealed class AdvertPopupModel(string sketch) : SceneModel
{
    public string Sketch => sketch;

    /// <summary>Whether the player has watched the whole sketch.</summary>
    public bool IsEarned { get; set; }

    public override Scene Scene => Scene.AdvertPopup;
    public override string AnalyticsDetails => sketch;
}
