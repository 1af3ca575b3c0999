using System.Collections;
using QV.Config;

namespace QV;

/// <summary>
/// The device's rewarded video ads. This default has none; devices with ads provide a derived service to the world. Screens ask
/// the <see cref="AdManager"/>.
/// </summary>
public class RewardedAds
{
    /// <summary>The name in analytics.</summary>
    public virtual string Name => "None";

    /// <summary>Whether a video can be shown now.</summary>
    public virtual bool IsAvailable => false;

    /// <summary>How long after a video its reward may still be reported, in seconds.</summary>
    public virtual double RewardDelay => 0;

    /// <summary>What the player gets for the next video, unless <see cref="Offer"/> tells it.</summary>
    public LocalizedString? Reward { get; set; }

    /// <summary>The offer of a store that the next video pays for.</summary>
    public CardOffer? Offer { get; set; }

    /// <summary>Connects to the network of ads. Runs once, after the player has accepted the terms.</summary>
    /// <param name="adUnitId">The place of the ads, as the network names it.</param>
    /// <param name="mayPersonalize">Whether the player agrees to ads that are chosen for him.</param>
    public virtual void Setup(string adUnitId, bool mayPersonalize) { }

    /// <summary>Starts to load a video, if none is ready.</summary>
    public virtual void Preload() { }

    /// <summary>Shows a video, and reports its result before the routine ends, or within <see cref="RewardDelay"/> after it.</summary>
    /// <param name="instanceId">Identifies the video in analytics.</param>
    public virtual IEnumerator Show(string instanceId, Action<AdVideoResult> ended)
    {
        ended(AdVideoResult.NotShown);
        yield break;
    }
}
