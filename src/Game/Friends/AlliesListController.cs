using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists the player's friends.</summary>
public sealed class AlliesListController : Component, IStaticLocalizer
{
    private const string CardPrefab = "friends/friend";

    private static readonly LocalizedString
        ALLIES_LIST_FRIENDS_FORMAT = LocalizedString.Create("ALLIES_LIST_FRIENDS_FORMAT", "FRIENDS ({0:N0}/{1:N0})"),
        ALLIES_LIST_REMOVE_FRIENDS = LocalizedString.Create("ALLIES_LIST_REMOVE_FRIENDS", "REMOVE FRIENDS"),
        SORT_FRIENDS = LocalizedString.Create("SORT_FRIENDS", "Sort Friends"),
        FRIEND_MANAGEMENT_ON_MISSION = LocalizedString.Create("FRIEND_MANAGEMENT_ON_MISSION", "ON MISSION");

    private FriendManagementModel _model = null!;
    private HeroListSection _section = null!;
    private ObjectPool _cardPool = null!;
    private TableRect _table = null!;
    private Action _reloadTable = null!;

    [Set] public required CardTableHead SectionHeader { get; init; }

    /// <summary>Switches the buttons that remove friends on and off.</summary>
    [Set] public required DarkenButton EditButton { get; init; }

    /// <summary>Replaces the normal button while friends can be removed.</summary>
    [Set] public required DarkenButton SetEditButton { get; init; }

    [Set] public required SceneObject NoFriendsFooter { get; init; }

    /// <summary>Its text is a format for the name of the currency that friends earn.</summary>
    [Set] public required Label NoFriendsText { get; init; }

    [Set] public required SceneObject NoHeroesFromFilter { get; init; }

    /// <summary>The parent of objects that are out of view.</summary>
    [Set] public required SceneObject PrefabContainer { get; init; }

    public ITableDataSourceSectionProvider Section => _section;

    private static Data Data => ConfigManager.Data;
    private static Player Player => ProfileManager.Player;
    private static int FriendCount => Player.Friends?.Count ?? 0;

    /// <param name="reloadTable">Called when other cards have to be shown.</param>
    public void Setup(FriendManagementModel model, TableRect table, Action reloadTable)
    {
        _model = model;
        _table = table;
        _reloadTable = reloadTable;
        _model.EditMode = false;
        _cardPool = ObjectPool.Of(CardPrefab, PrefabContainer);
        _section = new("Friend", _cardPool, SetupCard, PrefabContainer) { HeaderObject = SectionHeader.Object };
        SectionHeader.Setup(() => CardFilterModalModel.Open(_model.FriendsSorter!, SORT_FRIENDS).Then(this, OnSortSpecUpdated));
        foreach (var button in new[] { EditButton, SetEditButton }) button.Setup(_ => OnEditFriendsButtonPressed());
        NoFriendsText.Text = LocalizedString.CreateString(NoFriendsText.SceneText).Format($"{Data.Currencies[Data.Settings.HonorPointsCurrencyId].Display}");
        SetupSorter();
    }

    /// <summary>Takes the friends from the profile. The player's settings are kept.</summary>
    public void SetupSorter()
    {
        _model.FriendsSorter = FriendManagementModel.SorterFor((Player.Friends ?? []).Values, _model.FriendsSorter);
        ResortFriends();
    }

    protected override void OnDestroyed() => _cardPool?.Destroy();

    private void OnSortSpecUpdated(CardFilterSpec spec)
    {
        _model.FriendsSorter!.CopySettings(spec);
        ResortFriends();
        _reloadTable();
    }

    private void ResortFriends()
    {
        _section.Heroes = _model.FriendsSorter!.FilterHeroes();
        _section.FooterObject = FriendCount == 0 ? NoFriendsFooter : _section.Heroes.Count == 0 ? NoHeroesFromFilter : null;
        RefreshSectionHeader();
    }

    private void RefreshSectionHeader()
    {
        var title = _model.EditMode ? $"{ALLIES_LIST_REMOVE_FRIENDS}" : ALLIES_LIST_FRIENDS_FORMAT.Format(FriendCount, Player.MaxFriends);
        SectionHeader.Show(title, _model.FriendsSorter!);
        (EditButton.Object.Active, SetEditButton.Object.Active) = (!_model.EditMode && FriendCount > 0, _model.EditMode);
    }

    private void SetupCard(SceneObject item, SocialBasicInfo friend)
    {
        var card = item.Need<AlliesListHeroCard>();
        var missions = AllyMissionManager.Instance;
        var isAway = missions.AllyMissionIdWithAllyGamerId(friend.GamerId) is { } mission && !missions.IsAllyMissionCompleted(mission);
        card.Setup(friend, isAway ? $"{FRIEND_MANAGEMENT_ON_MISSION}" : "");
        card.Button.Setup(_ => OnFriendTapped(friend));
        card.RemoveButton.Setup(_ => OnRemoveTapped(friend));
        card.ShowRemoveButton(_model.EditMode, immediate: true);
    }

    private void OnEditFriendsButtonPressed()
    {
        _model.EditMode = !_model.EditMode;
        foreach (var path in _table.VisibleIndexPaths(includeOffscreen: true, fullyContained: false))
            if (path.Index >= 0) _table.ItemAt(path)?.Get<AlliesListHeroCard>()?.ShowRemoveButton(_model.EditMode, immediate: false);
        RefreshSectionHeader();
    }

    private void OnFriendTapped(SocialBasicInfo friend)
    {
        _model.KeepSortSpecOnDismiss = true;
        Analytics.Instance.NavigationButtonPress($"{Scene.FriendManagement}", "AlliesList", $"{Scene.PlayerProfile}", "", "", friend.GamerId);
        OpenProfile(friend);
    }

    /// <summary>The profile asks before it removes the friend.</summary>
    private static void OnRemoveTapped(SocialBasicInfo friend) => OpenProfile(friend);

    private static void OpenProfile(SocialBasicInfo friend) => SceneManager.Instance.PushScene(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(friend));
}
