using System.Collections;
using Vantorial.Engine;

namespace QV;

public sealed class CurrencyStoreController : ScalingModalController<CurrencyStoreModel>
{
    [Set] public required LayoutRect Popup { get; init; }
    [Set] public required Label TitleText { get; init; }
    [Set] public required DarkenButton CloseButton { get; init; }
    [Set] public required StoreView StoreView { get; init; }

    protected override Transform ScaledPanel => Popup;
    protected override Ease Growth => Ease.Out;

    public override bool WaitForAnimatingOutSceneController => true;

    /// <summary>The name in analytics, which tells the store for gems from other modals.</summary>
    public override string GetName() => SceneModel is StoreGemsSceneModel ? "StoreGemsSceneController" : base.GetName();

    public override SceneModel DebugSceneModel() =>
        Object.Scene.Name == $"{Scene.StoreStamina}" ? new StoreStaminaSceneModel() : StoreGemsSceneModel.GemStore();

    public override IEnumerator SetupAssetDependencies()
    {
        if (Model.Store is { } store) StoreView.PrefetchAssets(store, AssetLoader);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        CloseButton.Setup(static _ => ModalManager.Instance.PopModal());
        if (Model.Store is not { } store) yield break;
        TitleText.Text = Model.Title;
        StoreView.Setup(store, AssetLoader);
        // Fit the sheet to the height of its items.
        if (StoreView.Items.Count == 0) yield break;
        Popup.SetSize(Axis.Vertical, MathF.Min(Popup.Height, Popup.Height - StoreView.Rect.Height + StoreView.Table!.NeededHeight));
        World.Layout.Rebuild(Popup);
        StoreView.RefreshView();
    }

    public override void ControllerDidAppear()
    {
        base.ControllerDidAppear();
        if (Model is StoreGemsSceneModel
            && StoreManager.Instance is not { IsStartupCompleted: true, IsBillingSupported: true }) OriginatingStoreUtil.PresentErrorPopup();
    }

    public override void ControllerDidDisappear() => StoreView.Recycle();
}
