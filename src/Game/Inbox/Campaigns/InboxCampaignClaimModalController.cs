using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a claimed gift in the campaign's own layout. The lists in it are filled by their tags.</summary>
public sealed class InboxCampaignClaimModalController : ScalingModalController<InboxCampaignClaimModalModel>, ITagDataSource
{
    /// <summary>The rewards of the next greater gifts have the tags 1 to 3.</summary>
    private const int Highlight1Tag = 1, Highlight3Tag = 3;

    private const int MainTag = 4, NextFeaturedCardTag = 5;

    /// <summary>The width and height of a card, relative to the layout's width.</summary>
    private const float CardWidth = 1 / 2.75f, CardHeight = CardWidth / 0.785f * 0.9f;

    private const float PrizeSeconds = 0.3f;

    private Vector2 _cardSize;

    /// <summary>The parent of the layout.</summary>
    [Set] public required LayoutRect ContentContainer { get; init; }

    protected override Transform ScaledPanel => ContentContainer;

    private InboxCampaign Campaign => ConfigManager.Data.InboxCampaigns.Need(Model.InboxCampaignId);

    public override string GetName() => nameof(InboxCampaignClaimModalController);

    public override SceneModel DebugSceneModel()
    {
        var data = ConfigManager.Data;
        return new InboxCampaignClaimModalModel(data.InboxCampaigns.Keys.First(), null)
        {
            Rewards = [new(data.Settings.HardCurrencyId, LootItemType.Currency, 60), new(data.Settings.GoldCurrencyId, LootItemType.Currency, 1500)],
            HighlightRewards =
            [
                new(3, [new(data.Settings.HardCurrencyId, LootItemType.Currency, 120)]),
                new(7, [new(data.Heroes.Keys.First(), LootItemType.Hero, 0), new(data.Settings.HardCurrencyId, LootItemType.Currency, 300)]),
            ],
        };
    }

    public override IEnumerator SetupAssetDependencies()
    {
        AssetLoader.AddSync<ObjectTemplate>(ConfigManager.Data.Assets.Need(Campaign.ModalAssetId));
        TemplateUtilities.PrefetchAssets(AssetLoader, Campaign.ModalTemplatePrefetch);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        var model = Model;
        if (model.ClaimResponse is { } response)
        {
            yield return response;
            (model.Rewards, model.HighlightRewards) = (response.Payload?.Rewards ?? [], response.Payload?.Highlights ?? []);
        }
        if (model.Rewards.Count == 0) yield break;
        var view = AssetLoader.NeedAsset<ObjectTemplate>(Campaign.ModalAssetId).Make(ContentContainer.Object).Need<ClaimResponseView>();
        _cardSize = view.Rect.Width * new Vector2(CardWidth, CardHeight);
        view.Setup(new(model.InboxCampaignId, model.Rewards, model.HighlightRewards), AssetLoader, Campaign.ModalTemplateIds);
        view.Object.GetBelow<InboxCampaignClaimView>()?.Setup(InboxCampaignClaimView.Segment.Main, this);
    }

    /// <summary>First the window grows, then the lamp of this gift is lit, and the prizes jump out.</summary>
    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        var prizes = ContentContainer.Object.GetAllBelow<HorizontalScrollContent>().Find(static list => list.ContentTag == MainTag);
        if (prizes is not null) prizes.Transform.LocalScale = default;
        yield return base.AnimateControllerAppear(transition);
        ContentContainer.Object.GetBelow<InboxCampaignLamps>()?.LightUp();
        if (Model.Rewards.Count > 0) AudioManager.Instance.PlayInterface(InterfaceSound.Reward);
        prizes?.Transform.ScaleTo(1, PrizeSeconds, Ease.BackOut, delay: PrizeSeconds / 2, unscaled: true);
    }

    /// <summary>The claim may have been refused, or come too early.</summary>
    public override void ControllerDidAppear()
    {
        if (Model.Rewards.Count == 0) OnScrimPressedCallback();
    }

    bool ITagDataSource.DoesSupportTag(SceneObject container, int tag) => tag is >= Highlight1Tag and <= NextFeaturedCardTag;
    int ITagDataSource.NumberOfItems(SceneObject container, int tag) => RewardsOf(tag).Count();

    /// <summary>Lower lists have smaller cards.</summary>
    Vector2 ITagDataSource.SizeForItem(SceneObject container, int tag, int index) =>
        tag == NextFeaturedCardTag ? container.Rect.Size : _cardSize * Math.Min(1, container.Parent!.Rect.Height / _cardSize.Y);

    SceneObject ITagDataSource.Item(SceneObject container, int tag, int index)
    {
        var card = LootUtils.PresentationCardForReward(RewardsOf(tag).ElementAt(index), track: false)!;
        card.Button.Enabled = false;
        card.Object.Active = true;
        return card.Object;
    }

    void ITagDataSource.RecycleItem(SceneObject container, int tag, int index, SceneObject obj) => PoolableObject.Release(obj);

    private IEnumerable<Reward> RewardsOf(int tag) => RewardsWith(tag).Where(static reward => LootUtils.HasCard(reward.Type));

    private IEnumerable<Reward> RewardsWith(int tag) => tag switch
    {
        MainTag => Model.Rewards,
        NextFeaturedCardTag => Model.HighlightRewards.FirstOrDefault()?.Rewards.Take(1) ?? [],
        <= Highlight3Tag => Model.HighlightRewards.ElementAtOrDefault(tag - Highlight1Tag)?.Rewards ?? [],
        _ => [],
    };
}
