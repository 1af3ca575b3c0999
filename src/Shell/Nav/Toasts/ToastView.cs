using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the toasts of one kind. It is anchored to the upper edge and moved only by its pivot: 0 hides it above the
/// edge. Its controls find it among their parents to hold the toast while they are busy.
/// </summary>
public abstract class ToastView : Component
{
    /// <summary>The area that reacts to taps and upward swipes.</summary>
    [Set] public required InteractiveItemHandler Touch { get; init; }

    public ToastInfo? ToastInfo { get; private set; }

    /// <summary>The visible fraction of the view.</summary>
    public float Pivot
    {
        get => Rect.Pivot.Y;
        set => Rect.Pivot = new(0.5f, value);
    }

    private Group Group => Object.GetOrAdd<Group>();

    /// <summary>Whether the view can show this kind of toast.</summary>
    public abstract bool Suits(ToastInfo toast);

    /// <summary>Requests the assets that the toast needs.</summary>
    public virtual void Request(ToastInfo toast, AssetLoader loader) { }

    /// <summary>Whether the view has what it can't do without. Otherwise the toast is skipped.</summary>
    public virtual bool CanShow(ToastInfo toast, AssetLoader loader) => true;

    public void Show(ToastInfo toast, AssetLoader loader)
    {
        ToastInfo = toast;
        Group.Interactable = true;
        Pivot = 0;
        Object.Active = true;
        Fill(toast, loader);
        World.Layout.Rebuild(Rect);
    }

    /// <summary>Called when the toast has finished sliding in.</summary>
    public virtual void DidAppear() { }

    /// <summary>Disables all controls of the view.</summary>
    public void Leave() => Group.Interactable = false;

    public void Hide()
    {
        Object.Active = false;
        Empty();
        ToastInfo = null;
    }

    protected abstract void Fill(ToastInfo toast, AssetLoader loader);
    protected virtual void Empty() { }

    protected override void OnCreated()
    {
        Touch.SwipeEnabled = true;
        Touch.ClickList.Add(() => ChromeManager.Instance.Chrome.OnToastPressed());
        Touch.SwipeList.Add(dir => ChromeManager.Instance.Chrome.OnToastSwiped(dir));
        Rect.AnchoredPosition = Rect.AnchoredPosition with { Y = 0 };
        Object.Active = false;
    }
}

/// <summary>A picture, a title and a text.</summary>
public sealed class PlainToastView : ToastView
{
    [Set] public required Image Icon { get; init; }
    [Set] public required Label Title { get; init; }
    [Set] public required Label Body { get; init; }

    public override bool Suits(ToastInfo toast) => toast.GetType() == typeof(ToastInfo);

    public override void Request(ToastInfo toast, AssetLoader loader) => loader.AddIcon(toast);

    protected override void Fill(ToastInfo toast, AssetLoader loader)
    {
        Icon.Picture = loader.GetIcon(toast);
        Icon.Object.Active = Icon.Picture is not null;
        Title.Text = toast.Title ?? "";
        Title.Object.Active = !string.IsNullOrEmpty(toast.Title);
        Body.Text = toast.Body ?? "";
    }

    protected override void Empty() => Icon.Picture = null;
}

/// <summary>A framed portrait, a text, and a button if there is an action.</summary>
public sealed class RaidBossToastView : ToastView
{
    [Set] public required Image Frame { get; init; }
    [Set] public required Image Portrait { get; init; }
    [Set] public required Label Body { get; init; }
    [Set] public required DarkenButton Button { get; init; }

    public override bool Suits(ToastInfo toast) => toast is RaidBossToastInfo;

    public override void Request(ToastInfo toast, AssetLoader loader)
    {
        loader.AddIcon(toast);
        if (NeedsFace((RaidBossToastInfo)toast, out var path, out var bundle)) loader.AddSync<Picture>(bundle, path, Config.AssetType.HeroPortrait);
    }

    protected override void Fill(ToastInfo toast, AssetLoader loader)
    {
        var news = (RaidBossToastInfo)toast;
        // Without a portrait, the default frame of the scene is shown.
        Frame.OverridePicture = loader.GetIcon(toast);
        Portrait.Picture = NeedsFace(news, out var path, out _) ? loader.GetSync<Picture>(path) : news.PortraitSprite;
        Portrait.Object.Active = Portrait.Picture is not null;
        Body.Text = news.Body ?? "";
        Button.Object.Active = news.ShowButton;
        foreach (var label in Button.Object.GetAllBelow<Label>(inactiveToo: true)) label.Text = news.ButtonText ?? "";
        Button.Setup(_ => ChromeManager.Instance.Chrome.OnRaidBossButtonPressed(news));
    }

    protected override void Empty() => Frame.OverridePicture = Portrait.Picture = null;

    private static bool NeedsFace(RaidBossToastInfo news, out string path, out string bundle)
    {
        (path, bundle) = (news.PortraitAssetPath ?? "", news.PortraitBundleId ?? "");
        return news.PortraitSprite is null && path != "";
    }
}

/// <summary>Shows the player's experience bar, which animates once the toast is visible.</summary>
public sealed class XpToastView : ToastView
{
    [Set] public required PlayerXpBar Bar { get; init; }

    public override bool Suits(ToastInfo toast) => toast is XpToastInfo;

    public override void DidAppear() => Bar.StartRoutine(Bar.AnimateXpToast());

    protected override void Fill(ToastInfo toast, AssetLoader loader)
    {
        var (gained, player) = (((XpToastInfo)toast).XpGained, ProfileManager.Player);
        Bar.SetXpGained(gained);
        Bar.SetRankAndXp(player.Stats!.Level, player.GetXp() - gained);
    }
}

/// <summary>Shows a configured view at its preferred height.</summary>
public sealed class TemplateToastView : ToastView
{
    private TemplateAssetView? _view;

    public override bool Suits(ToastInfo toast) => toast is TemplateViewToastInfo;

    public override void Request(ToastInfo toast, AssetLoader loader)
    {
        var info = (TemplateViewToastInfo)toast;
        loader.AddSync<ObjectTemplate>(info.Asset);
        TemplateUtilities.PrefetchAssets(loader, info.TemplatePrefetch);
    }

    public override bool CanShow(ToastInfo toast, AssetLoader loader) => loader.GetSync<ObjectTemplate>(((TemplateViewToastInfo)toast).Asset) is not null;

    protected override void Fill(ToastInfo toast, AssetLoader loader)
    {
        var info = (TemplateViewToastInfo)toast;
        _view = loader.GetSync<ObjectTemplate>(info.Asset)!.Make(Object).Need<TemplateAssetView>();
        _view.Setup(loader, info.TemplateIds);
        World.Layout.Rebuild(_view.Rect);
        Rect.SetSize(Axis.Vertical, World.Layout.GetPreferredSize(_view.Rect, Axis.Vertical));
    }

    protected override void Empty() => _view.Live()?.Object.Destroy();
}

file static class ToastPictures
{
    public static void AddIcon(this AssetLoader loader, ToastInfo toast)
    {
        if (IconOf(toast) is { } asset) loader.AddSync<Picture>(asset);
        else if (toast.Sprite is null && !string.IsNullOrEmpty(toast.SpriteAssetId))
            Vantorial.Engine.World.Current.Log.Error($"a toast wants the picture \"{toast.SpriteAssetId}\", which is not among the assets");
    }

    public static Picture? GetIcon(this AssetLoader loader, ToastInfo toast) => IconOf(toast) is { } asset ? loader.GetSync<Picture>(asset) : toast.Sprite;

    private static Config.Asset? IconOf(ToastInfo toast) =>
        toast.Sprite is null && !string.IsNullOrEmpty(toast.SpriteAssetId) ? ConfigManager.Data?.Assets.GetValueOrDefault(toast.SpriteAssetId) : null;
}
