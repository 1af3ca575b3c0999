using System.Collections;
using System.Numerics;
using Vantorial.Engine;
using Animation = QV.TemplateAssetModalModel.Animation;

namespace QV;

/// <summary>Loads the template of its model, and creates a new instance of it with every refresh.</summary>
public sealed class TemplateAssetModalController : ModalController<TemplateAssetModalModel>
{
    /// <summary>In seconds.</summary>
    private const float AnimateDuration = 0.3f;

    private readonly List<Vector2> _scrollPositions = [];
    private SceneObject? _shown;
    private float _initialAnchorY;

    [Set] public required LayoutRect Panel { get; init; }

    /// <summary>The template is added right after it.</summary>
    [Set] public required LayoutRect TemplateViewSibling { get; init; }

    /// <summary>Hidden until the content is complete.</summary>
    private Canvas Page => Object.GetAbove<Canvas>()!;

    /// <summary>The hidden position below the screen.</summary>
    private float OffscreenAnchorY => -2 * Panel.Height * Panel.Pivot.Y;

    public override string GetName() => "TemplateAssetModalController";

    public override SceneModel DebugSceneModel()
    {
        var visible = ConfigManager.Data.TemplatePrefabs.Values.Where(static prefab => Gate2Helpers.ShouldShow(prefab.Gate2)).ToList();
        return TemplateAssetModalModel.ModelForTemplatePrefab(visible[World.Random.Next(visible.Count)])!;
    }

    protected override void OnCreated()
    {
        Page.Enabled = false;
        base.OnCreated();
    }

    public override IEnumerator RefreshAssets()
    {
        InitRefreshAssetLoader();
        if (Model.Asset is { } asset) RefreshAssetLoader.AddSync<ObjectTemplate>(asset);
        TemplateUtilities.PrefetchAssets(RefreshAssetLoader, Model.TemplatePrefetch);
        yield break;
    }

    public override IEnumerator RefreshLayout()
    {
        SaveScrollPositions();
        _shown.Live()?.Destroy();
        if (Model.Asset is { } asset && RefreshAssetLoader.GetSync<ObjectTemplate>(asset) is { } template) ShowTemplate(template);
        else World.Log.Error($"{Model.UniqueId} has nothing to show");
        _initialAnchorY = Panel.AnchoredPosition.Y;
        if (Model.ModalSetupLayoutCallback is { } callback) yield return callback();
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        var animation = StartOwn(Model.ModalAnimateAppearCallback);
        var moves = new List<Tween>();
        if (Model.AppearAnimation.HasFlag(Animation.Alpha))
        {
            var group = Panel.Object.GetOrAdd<Group>();
            group.Opacity = 0;
            moves.Add(group.FadeTo(1, AnimateDuration, Ease.BackOut, unscaled: true));
        }
        if (Model.AppearAnimation.HasFlag(Animation.Scale))
        {
            Panel.LocalScale = Vector3.Zero;
            moves.Add(Panel.ScaleTo(1, AnimateDuration, Ease.BackOut));
        }
        if (Model.AppearAnimation.HasFlag(Animation.Slide))
        {
            var place = new Vector2(Panel.AnchoredPosition.X, _initialAnchorY);
            Panel.AnchoredPosition = place with { Y = OffscreenAnchorY };
            moves.Add(Panel.MoveTo(place, AnimateDuration, Ease.BackOut));
        }
        Page.Enabled = true;
        if (animation is not null) yield return animation;
        foreach (var move in moves) yield return move;
    }

    public override void ControllerDidAppear() => Model.AppearedCallback?.Invoke();

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        var animation = StartOwn(Model.ModalAnimateDisappearCallback);
        var moves = new List<Tween>();
        if (Model.DisappearAnimation.HasFlag(Animation.Alpha)) moves.Add(Panel.Object.GetOrAdd<Group>().FadeTo(0, AnimateDuration, Ease.In, unscaled: true));
        if (Model.DisappearAnimation.HasFlag(Animation.Scale)) moves.Add(Panel.ScaleTo(0, AnimateDuration, Ease.In));
        if (Model.DisappearAnimation.HasFlag(Animation.Slide))
            moves.Add(Panel.MoveTo(Panel.AnchoredPosition with { Y = OffscreenAnchorY }, AnimateDuration, Ease.In));
        if (animation is not null) yield return animation;
        foreach (var move in moves) yield return move;
        Page.Enabled = false;
    }

    public override void ControllerDidDisappear() => Model.DisappearedCallback?.Invoke();

    /// <summary>Saves the scroll position of each list, in tree order.</summary>
    private void SaveScrollPositions()
    {
        _scrollPositions.Clear();
        foreach (var view in Object.GetAllBelow<ScrollView>()) _scrollPositions.Add(view.NormalizedPosition);
    }

    /// <summary>Only if the number of lists is unchanged.</summary>
    private void RestoreScrollPositions()
    {
        var views = Object.GetAllBelow<ScrollView>();
        if (views.Count != _scrollPositions.Count) return;
        foreach (var (view, position) in views.Zip(_scrollPositions)) view.NormalizedPosition = position;
    }

    private void ShowTemplate(ObjectTemplate template)
    {
        var sibling = TemplateViewSibling.Object;
        _shown = template.Make(sibling.Parent!);
        _shown.SiblingIndex = sibling.SiblingIndex + 1;
        _shown.Get<TemplateAssetView>()?.Setup(RefreshAssetLoader, Model.TemplateIds);
        // Lays out the panel first, so that the lists can restore their scroll positions.
        World.Layout.Rebuild(Panel);
        RestoreScrollPositions();
    }

    private Routine? StartOwn(Func<IEnumerator>? callback) => callback is null ? null : StartRoutineFast(callback());
}
