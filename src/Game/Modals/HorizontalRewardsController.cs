using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows rewards in a row that scrolls sideways.</summary>
public sealed class HorizontalRewardsController : ModalController<HorizontalRewardsModel>, ISimpleScrollDataSource
{
    private const float AnimateDuration = 0.25f;

    /// <summary>Longer texts scroll.</summary>
    private const float MaxBodyHeight = 200;

    /// <summary>Three cards fill the row. Of more cards, the fourth is half visible, so that players see that the row scrolls.</summary>
    private Vector2 CardSize => Model.Rewards.Count > 3 ? new(76, 112) : new(88, 130);

    private InputBlocker? _blocker;

    [Set] public required LayoutRect Panel { get; init; }
    [Set] public required Label TitleText { get; init; }
    [Set] public required Label BodyText { get; init; }
    [Set] public required ScrollView BodyScrollRect { get; init; }
    [Set] public required DarkenButton ConfirmButton { get; init; }
    [Set] public required Label ConfirmText { get; init; }
    [Set] public required DarkenButton CloseButton { get; init; }
    [Set] public required ScrollView LootScrollRect { get; init; }
    [Set] public required SimpleScrollContent LootScrollContent { get; init; }

    // Their children are replaced by the caller's objects, if there are any.
    [Set] public required SceneObject BackgroundAnchor { get; init; }
    [Set] public required SceneObject FrameAnchor { get; init; }
    [Set] public required SceneObject ButtonContainer { get; init; }

    /// <summary>Below the window.</summary>
    private Vector2 Away => new(0, -(Rect.Height + Panel.Height) / 2);

    public override string GetName() => nameof(HorizontalRewardsController);

    public override SceneModel DebugSceneModel() => new HorizontalRewardsModel("WELL MADE!", "All of this is yours now.", "BRAVO",
        [new Reward(ConfigManager.Data.Relics.Keys.First(), LootItemType.Relic, 3), new(ConfigManager.Data.Heroes.Keys.First(), LootItemType.Hero, 4),
            new(ConfigManager.Data.Catalysts.Keys.First(), LootItemType.Catalyst, 2),
            new(ConfigManager.Data.Currencies.Keys.First(), LootItemType.Currency, 50)]);

    public override IEnumerator SetupAssetDependencies()
    {
        if (Model.Effect is { } effect) AssetLoader.AddSync<ObjectTemplate>(effect);
        Model.OnSetupAssets?.Invoke(AssetLoader);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        var model = Model;
        Replace(BackgroundAnchor, model.BackgroundOverride);
        Replace(FrameAnchor, model.FrameOverride);
        (TitleText.Text, BodyText.Text, ConfirmText.Text) = (model.Title, model.Body, model.ConfirmButtonText);
        BodyScrollRect.Object.Active = model.Body != "";
        if (model.Ink is { } ink) Write(ink);
        CloseButton.Setup(_ => Confirm());
        ConfirmButton.Setup(_ => Confirm());
        CloseButton.Object.Active = model.ShowCloseButton;
        if (model.OnSetupButtonOverride?.Invoke(AssetLoader) is { } buttons)
        {
            ConfirmButton.Object.Active = false;
            buttons.SetParent(ButtonContainer);
        }
        LootScrollRect.Object.Active = model.Rewards.Count > 0;
        LootScrollContent.DataSource = this;
        LootScrollContent.ReloadData();
        World.Layout.Rebuild(Panel);
        BodyScrollRect.Rect.SetSize(Axis.Vertical, Math.Min(BodyText.Rect.Height, MaxBodyHeight));
        World.Layout.Rebuild(Panel);
        LootScrollRect.Horizontal = LootScrollContent.Rect.Width > LootScrollRect.Rect.Width;
        LootScrollRect.HorizontalNormalizedPosition = LootScrollRect.Horizontal ? 0 : 0.5f;
        BodyScrollRect.Vertical = BodyText.Rect.Height > BodyScrollRect.Rect.Height;
        Panel.AnchoredPosition = Away;
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        yield return Panel.MoveTo(Vector2.Zero, AnimateDuration, Ease.BackOut, unscaled: true);
        if (Model.Effect is { } effect) AssetLoader.NeedAsset<ObjectTemplate>(effect.AssetId).Make(Object);
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        yield return Panel.MoveTo(Away, AnimateDuration, Ease.In, unscaled: true);
    }

    public override void OnScrimPressedCallback() => Confirm();

    public override void EnterKeyCallback()
    {
        if (ConfirmButton.Object.ActiveInTree) ConfirmButton.SimulateClick(trackAnalytics: true);
    }

    int ISimpleScrollDataSource.NumberOfItems(SceneObject container) => Model.Rewards.Count;
    Vector2 ISimpleScrollDataSource.SizeForItem(SceneObject container, int index) => CardSize;

    SceneObject ISimpleScrollDataSource.Item(SceneObject container, int index)
    {
        var card = LootUtils.CardForReward(Model.Rewards[index], track: false)!;
        LootUtils.SetupDetails(card, Model.Rewards[index]);
        card.Object.Active = true;
        return card.Object;
    }

    void ISimpleScrollDataSource.RecycleItem(SceneObject container, int index, SceneObject obj) => obj.Destroy();

    protected override void OnDestroyed()
    {
        _blocker?.Dispose();
        base.OnDestroyed();
    }

    private static void Replace(SceneObject anchor, ObjectTemplate? template)
    {
        if (template is null) return;
        foreach (var child in anchor.Children) child.Active = false;
        template.Make(anchor);
    }

    private void Write(Color ink)
    {
        (TitleText.Color, BodyText.Color) = (ink, ink);
        TitleText.Outline = TitleText.Drop = 0;
    }

    private void Confirm()
    {
        if (_blocker is null) StartRoutine(ConfirmAndClose());
    }

    private IEnumerator ConfirmAndClose()
    {
        using (_blocker = BlockableEventSystem.Instance.ModalInputBlocker())
            if (Model.OnConfirm is { } confirm) yield return confirm();
        ModalManager.Instance.PopModal();
    }
}
