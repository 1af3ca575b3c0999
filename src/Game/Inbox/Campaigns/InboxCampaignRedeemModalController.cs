using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the card of a new campaign, which turns over to the campaign's poster. A tap sends that away.</summary>
public sealed class InboxCampaignRedeemModalController : ModalController<InboxCampaignRedeemModalModel>
{
    private const float PAUSE_DURATION = 0.3f, QUICK_MOVE_DURATION = 0.3f;

    /// <summary>Where the poster flies to, above the middle.</summary>
    private const float AwayHeight = 1000;

    private Routine? _revealRoutine;
    private InputBlocker? _inputBlocker;
    private bool _setupDone, _dismissing;

    [Set] public required DarkenButton TapHandler { get; init; }
    [Set] public required RevealCard Card { get; init; }

    /// <summary>The parent of the poster.</summary>
    [Set] public required SceneObject Poster { get; init; }

    /// <summary>The parent of the campaign's own effect.</summary>
    [Set] public required SceneObject FxRoot { get; init; }

    private InboxCampaign? Campaign => ConfigManager.Data.InboxCampaigns.GetValueOrDefault(Model!.InboxCampaignId);
    private Asset? Effect => ConfigManager.Data.Assets.GetValueOrDefault(Campaign?.ShowFXAssetId ?? "");

    public override string GetName() => nameof(InboxCampaignRedeemModalController);

    public override SceneModel DebugSceneModel() => new InboxCampaignRedeemModalModel(ConfigManager.Data.InboxCampaigns.Keys.First());

    public override IEnumerator SetupAssetDependencies()
    {
        yield return Model!.Response;
        if (Campaign is not { ShowAssetId.Length: > 0 } campaign) yield break;
        if (Effect is { } effect) AssetLoader.AddSync<ObjectTemplate>(effect);
        AssetLoader.AddSync<ObjectTemplate>(ConfigManager.Data.Assets.Need(campaign.ShowAssetId));
        TemplateUtilities.PrefetchAssets(AssetLoader, campaign.ShowFXTemplatePrefetch);
        TemplateUtilities.PrefetchAssets(AssetLoader, campaign.ShowTemplatePrefetch);
    }

    public override IEnumerator SetupLayout()
    {
        TapHandler.Setup(_ => OnTapHandlerTapped());
        if (Campaign is not { ShowAssetId.Length: > 0 } campaign) yield break;
        Card.Setup(ChromeManager.Instance.Cards.CardForInboxCampaign(campaign, 1, showScrim: false, track: false));
        AssetLoader.NeedAsset<ObjectTemplate>(campaign.ShowAssetId).Make(Poster).Need<InboxCampaignView>()
            .Setup(campaign, AssetLoader, campaign.ShowTemplateIds ?? []);
        _setupDone = true;
    }

    /// <summary>This release may lack the campaign.</summary>
    public override void ControllerDidAppear()
    {
        if (_setupDone) _revealRoutine = StartRoutine(Reveal());
        else base.OnScrimPressedCallback();
    }

    public override void OnScrimPressedCallback() => OnTapHandlerTapped();

    public override void BackButtonCallback()
    {
        if (_setupDone && !_dismissing) base.OnScrimPressedCallback();
    }

    public override IEnumerator ControllerWillDisappear()
    {
        _revealRoutine?.Stop();
        yield break;
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition) { yield return Card.FadeLight(0); }

    public override void ControllerDidDisappear() => Card.Recycle();

    protected override void OnDestroyed()
    {
        _inputBlocker?.Dispose();
        base.OnDestroyed();
    }

    /// <summary>Sends the poster away. If it isn't there yet, it is shown for a moment.</summary>
    public void OnTapHandlerTapped()
    {
        if (!_setupDone || _dismissing) return;
        _dismissing = true;
        var delay = 0f;
        if (_revealRoutine is { Ended: false } running)
        {
            running.Stop();
            Card.Finish();
            delay = PAUSE_DURATION;
        }
        _inputBlocker = BlockableEventSystem.Instance.ModalInputBlocker();
        Card.Transform.MoveTo(Card.Transform.LocalPosition with { Y = AwayHeight }, QUICK_MOVE_DURATION, Ease.In, delay);
        StartRoutine(WaitThenDismiss(delay + QUICK_MOVE_DURATION));
    }

    private IEnumerator Reveal()
    {
        yield return Card.Reveal();
        if (Effect is { } effect) AssetLoader.NeedAsset<ObjectTemplate>(effect.AssetId).Make(FxRoot);
    }

    private IEnumerator WaitThenDismiss(float delay)
    {
        yield return Wait.Seconds(delay);
        _inputBlocker?.Dispose();
        _inputBlocker = null;
        ModalManager.Instance.PopModal();
    }
}
