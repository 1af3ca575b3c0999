using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>The game's own adverts: sketches about its shops. They need no network, and collect no data.</summary>
public sealed class HouseAdverts : RewardedAds
{
    public const string ProviderName = "House";

    private static readonly string[] Sketches = ["advert/soup", "advert/trunk", "advert/masks"];

    private int _last = -1;

    public override string Name => ProviderName;
    public override bool IsAvailable => true;

    public override IEnumerator Show(string instanceId, Action<AdVideoResult> ended)
    {
        // Never the same one twice in a row.
        _last = (_last + World.Current.Random.Next(1, Sketches.Length)) % Sketches.Length;
        var model = new AdvertPopupModel(Sketches[_last], Offer, Reward);
        PopupManager.Instance.LoadPopup(model);
        while (PopupManager.Instance.Holds(model) && !model.IsEarned) yield return null;
        ended(model.IsEarned ? AdVideoResult.Rewarded : AdVideoResult.Skipped);
        while (PopupManager.Instance.Holds(model)) yield return null;
    }
}
