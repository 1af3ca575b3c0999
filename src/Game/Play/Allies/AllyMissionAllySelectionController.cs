using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists the friends and guild members whom the player can send on a mission. A tap leads to the preparation.</summary>
public sealed partial class AllyMissionAllySelectionController : SceneController<AllyMissionAllySelectionModel>, IStaticLocalizer
{
    private static readonly LocalizedString
        HELPER_SELECTION_ADD_FRIENDS_FORMAT = LocalizedString.Create("HELPER_SELECTION_ADD_FRIENDS_FORMAT", "Add adventurers as friends after battle!\nWhen friends thank you, you get more {currencyName}."),
        HELPER_SELECTION_FRIENDS_GET_FORMAT = LocalizedString.Create("HELPER_SELECTION_FRIENDS_GET_FORMAT", "Friends get {currencyAmount:N0} {currencyName}."),
        HELPER_SELECTION_GUILDS_GET_FORMAT = LocalizedString.Create("HELPER_SELECTION_GUILDS_GET_FORMAT", "Guild Members get {currencyAmount:N0} {currencyName}."),
        GuildHeader = LocalizedString.CreateString("GUILD MEMBERS ({0}/{1})"),
        FriendHeader = LocalizedString.CreateString("FRIENDS ({0}/{1})"),
        SORT_HEROES = LocalizedString.Create("SORT_HEROES", "Sort Heroes");

    private List<SocialBasicInfo> _allFriends = [], _allGuildMembers = [];
    private CardFilterSpec _masterHeroSorter = null!;

    private static Data Data => ConfigManager.Data;
    private static Profile.Player Player => ProfileManager.Player!;

    private AllyMission Mission => Model!.AllyMission;

    /// <summary>The banner for players without company in a guild. Until the guild screens exist, guilds are locked.</summary>
    private static string GuildAdPrefab =>
        Player.InGuild ? Data.GuildSettings.GuildInviteBannerPrefab
        : Player.UnlockedJoinGuild && ActivityMapController.IsBuilt(Scene.GuildSearch) ? Data.GuildSettings.GuildJoinBannerPrefab
        : Data.GuildSettings.GuildLockedBannerPrefab;

    public override SceneModel DebugSceneModel() => new AllyMissionAllySelectionModel(Data.AllyMissions.Keys.First());

    public override IEnumerator SetupAssetDependencies()
    {
        _allFriends = [.. (Player.Friends ?? []).Values];
        _allGuildMembers = Player.InGuild ? Player.GuildMembers?.FindAll(static mate => mate.GamerId != Player.BasicInfo?.GamerId) ?? [] : [];
        if (_allGuildMembers.Count == 0) GuildPromoView.LoadSyncPrefab(GuildAdPrefab, AssetLoader);
        if (Mission.AssetId is not { Length: > 0 } banner) yield break;
        AssetLoader.AddSync<ObjectTemplate>(Data.Assets[banner]);
        TemplateUtilities.PrefetchAssets(AssetLoader, Mission.TemplatePrefetch);
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        _masterHeroSorter = CardFilterManager.Instance.GetAllyFilterSpec([.. _allFriends.Concat(_allGuildMembers).Select(static ally => ally.GetProfileHero(Data))], defaults: false);
        if (Model!.HeroSortSpec is { } savedSpec) _masterHeroSorter.CopySettings(savedSpec);
        Model.HeroSortSpec = _masterHeroSorter;

        var bar = NavigationBar;
        bar.SetupNavigationItems(_ => BackButtonCallback(), "", sortFilterButtonAction: _ => OnSortButtonPressed(), isSortOn: _masterHeroSorter.HasSetFilters);
        AllyMissionHeading.Show(bar, HelperSelectionModel.HELPER_SELECTION_SELECT_ALLY, Mission, AssetLoader);
        SetupSections();
        ResortHeroes();
        Reload(Model.VerticalNormalizedPosition);
        StartRoutine(SetupTutorial());
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        TableRect.PlayRowEntrance();
        yield break;
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        Model!.VerticalNormalizedPosition = Math.Clamp(TableRect.VerticalNormalizedPosition, 0, 1);
        yield break;
    }

    private void OnAllyTapped(SocialBasicInfo ally)
    {
        if (ally.IsResting(Data, Player)) return;
        if (!ally.IsInactive(Data))
        {
            SceneManager.Instance.PushScene(new AllyMissionPrepModel(ally, Model!.AllyMissionId));
            return;
        }
        Analytics.Instance.NavigationButtonPress($"{Scene.AllyMissionAllySelection}", Model!.AllyMissionId, $"{Scene.PlayerProfile}", "", "", ally.GamerId);
        SceneManager.Instance.PushScene(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(ally));
    }

    // --- Order and filters

    private void OnSortButtonPressed() => CardFilterModalModel.Open(Model!.HeroSortSpec!, SORT_HEROES, OnHeroSortSpecUpdated, Scene.AllyMissionAllySelection);

    /// <summary>If no filter is active, resets the list to its defaults.</summary>
    private void OnHeroSortSpecUpdated(CardFilterSpec spec)
    {
        if (spec.SelectedItemForFilterType.Count == 0) spec = CardFilterManager.Instance.GetAllyFilterSpec(_masterHeroSorter.Heroes!, defaults: true);
        _masterHeroSorter.CopySettings(spec);
        CardFilterManager.Instance.SetAllyFilterSpec(spec);
        ResortHeroes();
        Reload(Math.Clamp(TableRect.VerticalNormalizedPosition, 0, 1));
        NavigationBar.UpdateSortIcon(_masterHeroSorter.HasSetFilters);
    }

    /// <summary>A player who is both a friend and a guild member has two records, and is listed twice.</summary>
    private void ResortHeroes()
    {
        var heroes = _masterHeroSorter.FilterHeroes();
        _friendSection.Heroes = [.. heroes.Where(hero => _allFriends.Contains(hero.Owner!))];
        _guildSection.Heroes = [.. heroes.Where(hero => _allGuildMembers.Contains(hero.Owner!))];
        HeroListSection[] lists = _guildSection.Heroes.Count > 0 ? [_guildSection, _friendSection] : [_friendSection, _guildSection];
        _sections = _dlcBannerSection is { } banner ? [banner, _missionSelectionSection, .. lists] : [_missionSelectionSection, .. lists];
    }
}
