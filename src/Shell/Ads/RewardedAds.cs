using System.Collections;

namespace QV;

/// <summary>The device's rewarded video ads. This default has none; devices with ads provide a derived service to the world.</summary>
public class RewardedAds
{
    /// <summary>Whether a video can be shown now.</summary>
    public virtual bool IsAvailable => false;

    /// <summary>Shows a video, and reports its result before the routine ends.</summary>
    /// <param name="instanceId">Identifies the offer in analytics.</param>
    public virtual IEnumerator Show(string instanceId, Action<AdVideoResult> ended)
    {
        ended(AdVideoResult.NotShown);
        yield break;
    }
}
