using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A card for a skin and the player's progress towards owning it.</summary>
public sealed class SkinCard : ItemCard<SkinCardElement>
{
    private const float FadedOpacity = 0.45f;

    /// <summary>The part of the card that fades in lists if the player doesn't own the skin.</summary>
    [Set] public Group? Look { get; init; }

    public Skin? LastConfiguredSkin { get; private set; }

    public void Setup(Skin? skin, Component source, bool showScrim)
    {
        LastConfiguredSkin = skin;
        foreach (var element in Elements) element.Setup(skin, source, showScrim ? Grey : Color.White);
    }

    public void Fade()
    {
        if (Look.IsAlive()) Look.Opacity = FadedOpacity;
    }

    public override void ResetForPool()
    {
        if (Look.IsAlive()) Look.Opacity = 1;
        LastConfiguredSkin = null;
        base.ResetForPool();
    }
}
