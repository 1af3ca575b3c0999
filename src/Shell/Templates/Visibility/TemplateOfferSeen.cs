using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Records that the player has scrolled an offer into view. The server is notified at the next screen change.
/// </summary>
public abstract class TemplateOfferSeen : TemplateAssetElement
{
    /// <summary>Seconds to wait until the surrounding list has its final position.</summary>
    private const float SettleTime = 0.1f;

    private string _offerId = "";
    private Routine? _watching;

    protected HashSet<string> Pending => ProfileManager.Player.PendingOffersSeen;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _watching?.Stop();
        _offerId = IdIn(view);
        Enabled = !IsNoted(_offerId);
        Watch();
    }

    protected override void OnEnabled() => Watch();
    protected override void OnDisabled() => _watching?.Stop();

    protected abstract string IdIn(ITemplateSource view);
    protected virtual bool IsNoted(string offerId) => IsSeen(offerId);

    internal static bool IsSeen(string offerId) => ProfileManager.Player.SeenOfferIds?.Contains(offerId) == true;

    private void Watch()
    {
        if (IsRunning && _offerId != "" && _watching is not { Ended: false }) _watching = StartRoutineFast(WaitUntilSeen());
    }

    private IEnumerator WaitUntilSeen()
    {
        yield return Wait.Seconds(SettleTime);
        if (Object.GetAbove<ScrollView>() is not { } list) yield break;
        while (!list.Rect.GetRectInWorldSpace().Overlaps(Rect.GetRectInWorldSpace())) yield return null;
        ProfileManager.NoteSeenOffer(_offerId);
        Enabled = false;
    }
}
