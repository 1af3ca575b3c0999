using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a player's profile. Others can become friends from here.</summary>
public sealed partial class PlayerProfileController : SceneController<PlayerProfileSceneModel>, IStaticLocalizer
{
    internal static readonly LocalizedString PROFILE_PLAYER_PROFILE = LocalizedString.Create("PROFILE_PLAYER_PROFILE", "Player Profile");

    private readonly List<ProfileEventView> _eventSectionViews = [];
    private ObjectPool? _eventSectionViewObjectPool;
    private bool _vipIsActive, _setupComplete;

    [Set] public required QKScrollRect VerticalScrollRect { get; init; }

    /// <summary>The parent of all sections. Event sections are inserted before its last child.</summary>
    [Set] public required SceneObject ContentContainer { get; init; }

    [Set] public required ProfileFeaturedHeroesView FeaturedHeroesView { get; init; }

    /// <summary>The name below the featured heroes.</summary>
    [Set] public required SocialBasicInfoView PlayerInfo { get; init; }
    [Set] public required DarkenButton PlayerInfoButton { get; init; }
    [Set] public required Label PlayerInfoNameText { get; init; }

    /// <summary>Shown in place of the featured heroes if there are none.</summary>
    [Set] public required SocialBasicInfoView FeaturedHeroesNoAvatarSet { get; init; }

    [Set] public required ProfileSummaryView SummaryBarView { get; init; }
    [Set] public required ProfileCollectionView CollectionSectionView { get; init; }
    [Set] public required ProfileStatsView StatsSectionView { get; init; }
    [Set] public required ProfileFriendRequestView FriendRequestView { get; init; }
    [Set] public required ObjectTemplate ShareButtonTemplate { get; init; }

    private static SceneManager Screens => SceneManager.Instance;

    /// <summary>The shown player.</summary>
    private Player Player => Model.Player!;
    private string GamerId => Player.BasicInfo!.GamerId;

    public override SceneModel DebugSceneModel() =>
        PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(ProfileManager.Player.GetSocialBasicInfo()!.Clone());

    public override IEnumerator SetupAssetDependencies()
    {
        while (Model.WaitResponses()) yield return null;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        NavigationBar.RightContainer.Transform.DestroyChildren();
        ShareButtonTemplate.Make(NavigationBar.RightContainer).Need<DarkenButton>().Setup(_ => SharePressed());
        NavigationBar.RightDecoration.Object.Active = false;
        if (Model.Player is null)
        {
            VerticalScrollRect.Object.Active = FriendRequestView.Object.Active = false;
            StartRoutine(LeaveMissingPlayer());
            yield break;
        }
        ShowHead();
        SummaryBarView.Setup(Player);
        SummaryBarView.EditButton.Object.Active = Model.IsYou;
        SummaryBarView.EditButton.Setup(_ => EditPressed());
        _vipIsActive = Player.VipInfo is { IsStatusActive: true };
        // The cards of the teams take too long for the same frame.
        yield return null;
        SetupTeams();
        SetupFriendActions();
        SetupChatButton();
        ShowGuild();
        StatsSectionView.Setup(Player);
        ShowEvents();
        yield return null;
        _setupComplete = true;
        StartRoutine(SetupTutorial());
    }

    /// <summary>The panels below the stage rise and fade in, one after another.</summary>
    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        FeaturedHeroesView.PlayEntrance();
        SummaryBarView.FillBar();
        foreach (var (index, panel) in ContentContainer.Children.Where(static panel => panel.Active).Skip(1).Index()) panel.Rise(index);
        yield break;
    }

    public override IEnumerator ControllerWillDisappear()
    {
        if (!_setupComplete) yield break;
        _setupComplete = false;
        SaveTeam();
        RecycleTeams();
        FeaturedHeroesView.Recycle();
        yield return TeamUtil.Instance.SyncServerIfNeeded();
    }

    public override IEnumerator ModalDidDisappear(IModalController modal)
    {
        if (!_setupComplete || !Model.IsYou || Player.VipInfo is { IsStatusActive: true } == _vipIsActive) yield break;
        _vipIsActive = !_vipIsActive;
        SummaryBarView.RefreshVipView(Player);
    }

    protected override void OnEnabled() => ProfileManager.Instance.Updated += OnProfileUpdated;

    protected override void OnDisabled() => ProfileManager.Instance.Updated -= OnProfileUpdated;

    protected override void OnDestroyed()
    {
        _eventSectionViewObjectPool?.Destroy();
        base.OnDestroyed();
    }

    /// <summary>Fetches the profile again, and shows it.</summary>
    private IEnumerator Refresh(string spinnerText)
    {
        SaveScrollPosition();
        SaveTeam();
        yield return Model.Refresh().Blocking(spinnerText);
        yield return SetupAssetDependencies();
        yield return SetupLayout();
        RestoreScrollPosition();
    }

    private void SaveTeam() => (Model.TeamGroupIndex, Model.TeamIndex) = (TeamView.TeamGroupIndex, TeamView.SelectedPage);

    private void ShowHead()
    {
        var (card, hasHeroes) = (Player.GetSocialBasicInfo(), Model.IsYou || ProfileFeaturedHeroesView.FeaturedHeroesOf(Player).Count > 0);
        FeaturedHeroesView.Object.Active = hasHeroes;
        FeaturedHeroesNoAvatarSet.Object.Active = !hasHeroes;
        if (!hasHeroes)
        {
            FeaturedHeroesNoAvatarSet.Setup(card, AssetLoader, []);
            return;
        }
        FeaturedHeroesView.PageShown -= OnFeaturedHeroShown;
        FeaturedHeroesView.PageShown += OnFeaturedHeroShown;
        FeaturedHeroesView.Setup(Player, Model.FeaturedHeroIndex);
        PlayerInfo.Setup(card, AssetLoader, []);
        PlayerInfoNameText.Text = ProfileSummaryView.NameOf(Player);
        PlayerInfoButton.Setup(_ => OnPlayerInfoEmblemPressed());
    }

    private void SetupChatButton()
    {
        var button = CollectionSectionView.QuorvikChatButton;
        button.Object.Active = !Model.IsYou && !ConfigManager.Data.TheQuorvikSettings.HideAllButtons;
        if (button.Object.Active) button.Setup(AssetLoader, []);
    }

    /// <summary>The standings on leaderboards, in the order of the configuration.</summary>
    private void ShowEvents()
    {
        _eventSectionViewObjectPool ??= ObjectPool.Of("profile/event", Object, initialSize: 0);
        foreach (var view in _eventSectionViews) view.Destroy();
        _eventSectionViews.Clear();
        foreach (var showcase in ConfigManager.Data.ProfileLeaderboards.Values.OrderBy(static showcase => showcase.DisplayOrder))
        {
            var view = _eventSectionViewObjectPool.SpawnObject().Need<ProfileEventView>();
            view.Object.SetParent(ContentContainer);
            view.Object.SiblingIndex = ContentContainer.Children.Count - 2;
            view.InitWithShowcase(showcase);
            view.Setup(Player);
            _eventSectionViews.Add(view);
        }
    }

    private void OnFeaturedHeroShown(int page) => Model.FeaturedHeroIndex = page;

    private void OnPlayerInfoEmblemPressed()
    {
        Screens.ScrollToTop();
        FeaturedHeroesView.ScrollRect.GoToPage(0, snap: false);
    }

    private void EditPressed()
    {
        LogPress(Scene.ProfileEdit);
        Screens.PushScene(NavigationUtil.Need("ProfileEdit"));
    }

    private void OnViewCollectionPressed()
    {
        LogPress(Scene.Collection);
        Screens.PushScene(new CollectionSceneModel(Player));
    }

    private static void SharePressed()
    {
        ShareExternalManager.ShareGamer();
        Analytics.Instance.NavigationButtonPress("Share", $"{Scene.PlayerProfile}", "Share", ShareExternalManager.AnalyticsResult);
    }

    private void LogPress(Scene to, string toInfo = "") => Analytics.Instance.NavigationButtonPress($"{Scene.PlayerProfile}", "", $"{to}", toInfo, GamerId, "");

    /// <summary>The player has already read that this player doesn't exist.</summary>
    private IEnumerator LeaveMissingPlayer()
    {
        while (!Screens.InteractionEnabled) yield return null;
        Screens.PopScene();
    }
}
