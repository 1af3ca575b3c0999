using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows players without a guild how to get into one. The configuration has the banners.</summary>
public sealed class GuildLandingSceneController : SceneController<GuildLandingSceneModel>, IUpdate, IStaticLocalizer
{
    internal static readonly LocalizedString GUILD_LANDING_TITLE = LocalizedString.CreateString("JOIN OR CREATE GUILD");

    private const string InfoButtonPrefab = "ui/infoButton";

    /// <summary>The heroes on the banners pop up one after another.</summary>
    private const float PopUpDelay = 0.05f;

    private bool _hasAppeared;
    private int _lastUsedConfig = -1;
    private Routine? _refresh;

    [Set] public required QKScrollRect ScrollRect { get; init; }

    private static GuildSettings Settings => ConfigManager.Data.GuildSettings;

    public override IEnumerator RefreshAssets()
    {
        InitRefreshAssetLoader();
        foreach (var banner in Settings.GuildLandingPrefabs) GuildPromoView.LoadSyncPrefab(banner, RefreshAssetLoader);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        _lastUsedConfig = ConfigManager.Rev;
        yield return RefreshAssetLoader.WaitForLoad();
        yield return RefreshLayout();
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator RefreshLayout()
    {
        Show();
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        foreach (var (index, banner) in ScrollRect.Content.Object.Children.Index())
        {
            banner.Rise(index);
            foreach (var (place, hero) in banner.GetAllBelow<Figure>().Index()) hero.Object.PopUp((index + place + 1) * PopUpDelay);
        }
        yield break;
    }

    public override void ControllerDidAppear() => _hasAppeared = true;

    public override void OnRefresh(object? param)
    {
        if (!_hasAppeared) return;
        if (ConfigManager.Rev != _lastUsedConfig)
        {
            _refresh?.Stop();
            _refresh = StartRoutine(RefreshAssetsAndLayout());
        }
        // The banners of a new release may still be loading.
        else if (_refresh is not { Ended: false }) Show();
        _lastUsedConfig = ConfigManager.Rev;
    }

    public override void ConfigChanged() => OnRefresh(null);

    public override IEnumerator SetupTutorial()
    {
        ChromeManager.Instance.Chrome.TabBar.SetupTabTutorials();
        return base.SetupTutorial();
    }

    public override void BackButtonCallback() => StartupManager.AskToQuit();

    /// <summary>A guild may accept the player's application at any time.</summary>
    public void Update()
    {
        if (!_hasAppeared || Model.IsViewable()) return;
        _hasAppeared = false;
        GuildArrival.Welcome(GuildArrival.Joined);
    }

    private void Show()
    {
        var position = ScrollRect.VerticalNormalizedPosition;
        ScrollRect.Content.Transform.DestroyChildren();
        NavigationBar.SetupNavigationItems(null, Model.Title);
        NavigationBar.RightContainer.Transform.DestroyChildren();
        if (Settings.InfoSceneLocation is { Length: > 0 } info)
        {
            NavigationBar.RightContainer.Make(InfoButtonPrefab).Need<DarkenButton>().Setup(_ => OpenInfo(info));
            NavigationBar.LeftDecoration.Object.Active = NavigationBar.RightDecoration.Object.Active = false;
        }
        foreach (var banner in Settings.GuildLandingPrefabs) GuildPromoView.SetupPrefab(banner, RefreshAssetLoader, ScrollRect.Content.Object);
        World.Layout.Rebuild(ScrollRect.Content);
        ScrollRect.VerticalNormalizedPosition = position;
    }

    private static void OpenInfo(string location)
    {
        if (NavigationUtil.ModelForSceneLocation(location, Scene.GuildLanding) is { } model) NavigationUtil.Open(model);
    }
}
