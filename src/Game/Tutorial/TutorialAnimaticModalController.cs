using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the pages of a story or a tutorial, each with a picture or a figure, a title and a text.</summary>
public sealed class TutorialAnimaticModalController : ModalController<TutorialAnimaticModalModel>
{
    /// <summary>In seconds.</summary>
    private const float AnimateDuration = 0.25f, TurnDuration = 0.3f;

    /// <summary>The distance in units from which a new page slides in.</summary>
    private const float TurnDistance = 28;

    /// <summary>The maximum text width, in units.</summary>
    private const float MaxLineWidth = 246;

    [Set] public required Group CanvasGroup { get; init; }

    /// <summary>The part that changes with each page.</summary>
    [Set] public required Group Leaf { get; init; }

    [Set] public required Image SpriteImage { get; init; }
    [Set] public required Figure SkeletonImage { get; init; }

    /// <summary>The parent for pages with their own view.</summary>
    [Set] public required SceneObject OverlayRoot { get; init; }

    [Set] public required Label Title { get; init; }
    [Set] public required Label Body { get; init; }
    [Set] public required Label Page { get; init; }
    [Set] public required DarkenButton Back { get; init; }
    [Set] public required DarkenButton Next { get; init; }
    [Set] public required DarkenButton Dismiss { get; init; }

    /// <summary>Those of the release with which the modal was opened. Empty if it lacks the group.</summary>
    private List<TutorialAnimatic> Pages { get; set; } = [];

    public override string GetName() => Title.Text;

    public override SceneModel DebugSceneModel() => new TutorialAnimaticModalModel { AnimaticGroupID = ConfigManager.Data.TutorialAnimaticGroups.Keys.First() };
    public override IEnumerator SetupAssetDependencies()
    {
        Pages = ConfigManager.Data.TutorialAnimaticGroups.GetValueOrDefault(Model.AnimaticGroupID) ?? [];
        if (Pages.Count == 0) World.Log.Error($"Tutorial Group did not exist:{Model.AnimaticGroupID}");
        foreach (var page in Pages)
        {
            if (AssetOf(page) is { } asset && IsFigure(asset)) AssetLoader.AddSync<FigureData>(asset);
            else if (AssetOf(page) is { } picture) AssetLoader.AddSync<Picture>(picture);
            if (OverlayOf(page) is { } overlay) AssetLoader.AddSync<ObjectTemplate>(overlay);
            TemplateUtilities.PrefetchAssets(AssetLoader, page.OverlayTemplatePrefetch);
        }
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        Back.Setup(_ => Turn(-1));
        Next.Setup(_ => Turn(1));
        Dismiss.Setup(static _ => ModalManager.Instance.PopModal());
        if (Pages.Count > 0) ShowAnimatic(Model.AnimaticIndex);
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        yield return CanvasGroup.FadeTo(1, AnimateDuration, Ease.Out, unscaled: true);
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        yield return CanvasGroup.FadeTo(0, AnimateDuration, Ease.In, unscaled: true);
    }

    public override void ControllerDidDisappear() => Model.DidDismissCallback?.Invoke(Model.DidDismissContext);

    public void ShowAnimatic(int index)
    {
        var (pages, at) = (Pages, index % Pages.Count);
        var page = pages[at];
        (Title.Text, Body.Text, Page.Text) = ($"{page.TitleText}", $"{page.BodyText}", Util.Format("{0}/{1}", at + 1, pages.Count));
        Body.Rect.SetSize(Axis.Horizontal, EvenLines.WidthOf(Body, MaxLineWidth));
        Back.Object.Active = at > 0;
        Next.Object.Active = at < pages.Count - 1;
        Dismiss.Object.Active = !Next.Object.Active;
        Page.Object.Active = pages.Count > 1;
        if (pages.Count == 1) Dismiss.Rect.SetInset(Edge.Left, (Dismiss.Object.Parent!.Rect.Width - Dismiss.Rect.Width) / 2, Dismiss.Rect.Width);
        ShowPicture(AssetOf(page), page.Animation);
        ShowOverlay(page);
    }

    protected override void OnCreated()
    {
        CanvasGroup.Opacity = 0;
        base.OnCreated();
    }

    private void Turn(int pages)
    {
        ShowAnimatic(Model.AnimaticIndex += pages);
        Leaf.Opacity = 0;
        Leaf.FadeTo(1, TurnDuration, Ease.Out, unscaled: true);
        Leaf.Rect.AnchoredPosition = new(TurnDistance * pages, Leaf.Rect.AnchoredPosition.Y);
        Leaf.Rect.MoveTo(new(0, Leaf.Rect.AnchoredPosition.Y), TurnDuration, Ease.Out, unscaled: true);
    }

    private void ShowPicture(Asset? asset, string animation)
    {
        var isFigure = asset is not null && IsFigure(asset);
        (SkeletonImage.Object.Active, SpriteImage.Object.Active) = (isFigure, asset is not null && !isFigure);
        if (!isFigure) SpriteImage.Picture = asset is null ? null : AssetLoader.GetSync<Picture>(asset);
        else if (AssetLoader.GetSync<FigureData>(asset!) is { } figure)
        {
            SkeletonImage.Data = figure;
            if (figure.Animations.FirstOrDefault(candidate => candidate.Name.Equals(animation, StringComparison.OrdinalIgnoreCase)) is { } match)
                SkeletonImage.Play(match.Name, loops: true);
        }
    }

    private void ShowOverlay(TutorialAnimatic page)
    {
        foreach (var oldOverlay in OverlayRoot.Children.ToArray()) oldOverlay.Destroy();
        if (OverlayOf(page) is { } overlay)
            AssetLoader.GetSync<ObjectTemplate>(overlay)?.Make(OverlayRoot).Get<TemplateAssetView>()?.Setup(AssetLoader, page.OverlayTemplateIds ?? []);
    }

    private static Asset? AssetOf(TutorialAnimatic page) => ConfigManager.Data.Assets.GetValueOrDefault(page.AssetId);
    private static Asset? OverlayOf(TutorialAnimatic page) => ConfigManager.Data.Assets.GetValueOrDefault(page.OverlayAssetId ?? "");
    private static bool IsFigure(Asset asset) => asset.AssetType == AssetType.HeroAnimated;
}
