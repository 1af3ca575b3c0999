using System.Collections;
using Vantorial.Engine;

namespace QV;

public sealed class CurrencyStoreController : ModalController<CurrencyStoreModel>
{
    private const float GrowSeconds = 0.25f;

    [Set] public required LayoutRect Popup { get; init; }
    [Set] public required Label TitleText { get; init; }
    [Set] public required DarkenButton CloseButton { get; init; }
    [Set] public required StoreView StoreView { get; init; }

    public override bool WaitForAnimatingOutSceneController => true;
    public override string GetName() => nameof(CurrencyStoreController);

    public override SceneModel DebugSceneModel() => Object.Scene.Name == $"{Scene.StoreStamina}" ? new StoreStaminaSceneModel() : StoreGemsSceneModel.GemStore();

    public override IEnumerator SetupAssetDependencies()
    {
        if (Model!.Store is { } store) StoreView.PrefetchAssets(store, AssetLoader);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        CloseButton.Setup(static _ => ModalManager.Instance.PopModal());
        if (Model!.Store is not { } store) yield break;
        TitleText.Text = Model.Title;
        StoreView.Setup(store, AssetLoader);
        // Fit the sheet to the height of its items.
        if (StoreView.Items.Count == 0) yield break;
        Popup.SetSize(Axis.Vertical, MathF.Min(Popup.Height, Popup.Height - StoreView.Rect.Height + StoreView.Table.NeededHeight));
        World.Layout.Rebuild(Popup);
        StoreView.RefreshView();
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition) { yield return Popup.ScaleTo(1, GrowSeconds, Ease.BackOut, unscaled: true); }

    public override IEnumerator AnimateControllerDisappear(Transition transition) { yield return Popup.ScaleTo(0, GrowSeconds, Ease.In, unscaled: true); }

    public override void ControllerDidDisappear() => StoreView.Recycle();

    protected override void OnCreated()
    {
        Popup.LocalScale = default;
        base.OnCreated();
    }
}
