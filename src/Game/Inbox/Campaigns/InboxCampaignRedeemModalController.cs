using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the card of a new campaign, which turns over to the campaign's poster. A tap sends that away.</summary>
public sealed class InboxCampaignRedeemModalController : RevealModalController<InboxCampaignRedeemModalModel>
{
    private const float QuickMoveDuration = 0.3f;

    /// <summary>Where the poster flies to, above the middle.</summary>
    private const float AwayHeight = 1000;

    [Set] public required RevealCard Card { get; init; }

    /// <summary>The parent of the poster.</summary>
    [Set] public required SceneObject Poster { get; init; }

    /// <summary>The parent of the campaign's own effect.</summary>
    [Set] public required SceneObject FxRoot { get; init; }

    private InboxCampaign? Campaign => ConfigManager.Data.InboxCampaigns.GetValueOrDefault(Model.InboxCampaignId);
    private Asset? Effect => ConfigManager.Data.Assets.GetValueOrDefault(Campaign?.ShowFXAssetId ?? "");

    public override string GetName() => nameof(InboxCampaignRedeemModalController);

    public override SceneModel DebugSceneModel() => new InboxCampaignRedeemModalModel(ConfigManager.Data.InboxCampaigns.Keys.First());

    public override IEnumerator SetupAssetDependencies()
    {
        yield return Model.Response;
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
        var poster = AssetLoader.NeedAsset<ObjectTemplate>(campaign.ShowAssetId).Make(Poster).Get<TemplateAssetView>();
        if (poster is InboxCampaignView view) view.Setup(campaign, AssetLoader, campaign.ShowTemplateIds ?? []);
        else poster?.Setup(AssetLoader, campaign.ShowTemplateIds ?? []);
        SetupDone = true;
    }

    /// <summary>This release may lack the campaign.</summary>
    public override void ControllerDidAppear()
    {
        if (SetupDone) StartReveal(Reveal());
        else CloseNow();
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition) { yield return Card.FadeLight(0); }

    public override void ControllerDidDisappear() => Card.Recycle();

    /// <summary>Sends the poster away. If it isn't there yet, it is shown for a moment.</summary>
    protected override void Continue()
    {
        var delay = 0f;
        if (CutReveal())
        {
            Card.Finish();
            delay = PAUSE_DURATION;
        }
        Card.Transform.MoveTo(Card.Transform.LocalPosition with { Y = AwayHeight }, QuickMoveDuration, Ease.In, delay);
        CloseAfter(delay + QuickMoveDuration);
    }

    private IEnumerator Reveal()
    {
        yield return Card.Reveal();
        if (Effect is { } effect)
            AssetLoader.NeedAsset<ObjectTemplate>(effect.AssetId).Make(FxRoot).Get<TemplateAssetView>()?.Setup(AssetLoader, Campaign!.ShowFXTemplateIds ?? []);
    }
}
