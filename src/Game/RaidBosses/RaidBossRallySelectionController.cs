using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.RB;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists guild mates and friends. The player selects some of them, and calls them to a raid boss, alone or with an attack.</summary>
public sealed partial class RaidBossRallySelectionController : SceneController<RaidBossRallySelectionModel>, IStaticLocalizer
{
    private static readonly LocalizedString
        RAID_BOSS_RALLYING = LocalizedString.Create("RAID_BOSS_RALLYING", "Rallying..."),
        RAID_BOSS_RALLY_NOT_AVAILABLE_TITLE = LocalizedString.Create("RAID_BOSS_RALLY_NOT_AVAILABLE_TITLE", "RALLY NOT AVAILABLE"),
        RAID_BOSS_RALLY_NOT_AVAILABLE_BODY_FORMAT = LocalizedString.Create("RAID_BOSS_RALLY_NOT_AVAILABLE_BODY_FORMAT", "{0} is no longer available."),
        RAID_BOSS_RALLY_ESCAPED_BODY_FORMAT = LocalizedString.Create("RAID_BOSS_RALLY_ESCAPED_BODY_FORMAT", "{0} has escaped."),
        RAID_BOSS_RALLY_KILLED_BODY_FORMAT = LocalizedString.Create("RAID_BOSS_RALLY_KILLED_BODY_FORMAT", "{0} has been killed."),
        RAID_BOSS_RALLY_OK = LocalizedString.Create("RAID_BOSS_RALLY_OK", "OK"),
        RAID_BOSS_RALLY_SELECT_ALLIES_FORMAT = LocalizedString.Create("RAID_BOSS_RALLY_SELECT_ALLIES_FORMAT", "SELECT ALLIES {0}/{1}"),
        RAID_BOSS_RALLY_ATTACK = LocalizedString.Create("RAID_BOSS_RALLY_ATTACK", "ATTACK");

    /// <summary>In the order of selection, which their cards show.</summary>
    private readonly List<SocialBasicInfo> _selected = [];

    private List<SocialBasicInfo> _friends = [], _guildMembers = [];
    private CardFilterSpec _heroSorter = null!;

    [Set] public required TableRect Table { get; init; }

    /// <summary>The parent of cards that are out of view.</summary>
    [Set] public required SceneObject Store { get; init; }

    [Set] public required DarkenButton RallyButton { get; init; }

    /// <summary>Selects those who were online last, and calls them.</summary>
    [Set] public required DarkenButton AutoRallyButton { get; init; }

    /// <summary>Visible if the attack follows, and somebody can be called.</summary>
    [Set] public required SceneObject AttackAndRallyText { get; init; }

    private RaidBossObservable Observed => Model.RaidBossObservable;

    private int MostAllies => Observed.RaidBoss.RaidBossActivity?.MaxRallyFriends ?? int.MaxValue;

    /// <summary>Guild mates first, and among them those who were online last.</summary>
    private IEnumerable<SocialBasicInfo> Callable =>
        _guildMembers.OrderByDescending(LastSeen).Concat(_friends.OrderByDescending(LastSeen)).Where(ally => RaidBossRally.CanCall(ally, Observed));

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        yield return RaidBossRequests.SpawnSamples();
        SampleFriends.Add();
        callback(new RaidBossRallySelectionModel { RaidBossObservable = new(ProfileManager.Player.RaidBosses![0]) });
    }

    public override IEnumerator SetupAssetDependencies()
    {
        var player = ProfileManager.Player;
        _guildMembers = player.InGuild ? player.GuildMembers?.FindAll(mate => mate.GamerId != player.BasicInfo?.GamerId) ?? [] : [];
        // A friend who is also a guild mate is listed once.
        var mates = _guildMembers.Select(static mate => mate.GamerId).ToHashSet();
        _friends = [.. (player.Friends ?? []).Values.Where(friend => !mates.Contains(friend.GamerId))];
        if (_guildMembers.Count == 0) GuildAd.Load(AssetLoader);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        _heroSorter = CardFilterManager.NewPlayerFilter([.. _guildMembers.Concat(_friends).Select(static ally => ally.GetProfileHero(ConfigManager.Data))]);
        _heroSorter.CustomHeroPreSort = (x, y) => RaidBossRally.CanCall(y.Owner!, Observed).CompareTo(RaidBossRally.CanCall(x.Owner!, Observed));
        if (Model.HeroSortSpec is { } saved) _heroSorter.CopySettings(saved);
        Model.HeroSortSpec = _heroSorter;
        if (Model.RaidBattleInfo is not null) RallyButton.Object.NeedBelow<Label>().Text = $"{RAID_BOSS_RALLY_ATTACK}";
        RallyButton.Setup(_ => Rally(isAutoRally: false));
        AutoRallyButton.Setup(_ => AutoRally());
        CreateTable();
        Refresh();
        // Allies can be called again while the player looks at them.
        StartRoutine(_table!.Watch(() => Callable.Count(), Refresh));
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Table.PlayRowEntrance();
        yield break;
    }

    /// <summary>Drops those who are neither friends nor guild mates any more.</summary>
    public override void RefreshProfileViews()
    {
        if (_table is not null && _guildMembers.RemoveAll(HasLeft) + _friends.RemoveAll(HasLeft) > 0)
        {
            _selected.RemoveAll(HasLeft);
            Refresh();
        }
        base.RefreshProfileViews();
    }

    private static bool HasLeft(SocialBasicInfo ally) => ProfileManager.Player is { } player && player.Friends?.ContainsKey(ally.GamerId) != true
        && !(player.InGuild && player.GuildMembers?.Exists(mate => mate.GamerId == ally.GamerId) == true);

    private static DateTime LastSeen(SocialBasicInfo ally) => ally.LastActivity.ToDateTime();

    // --- Order and filters

    private void OnHeroSortSpecUpdated(CardFilterSpec spec)
    {
        _heroSorter.CopySettings(spec);
        _selected.Clear();
        Refresh();
    }

    private void Refresh()
    {
        ResortHeroes();
        ShowSelection();
    }

    // --- Selection

    private void Toggle(SocialBasicInfo ally)
    {
        if (!_selected.Remove(ally))
        {
            if (_selected.Count >= MostAllies || !RaidBossRally.CanCall(ally, Observed)) return;
            _selected.Add(ally);
        }
        Refresh();
    }

    private void ShowSelection()
    {
        NavigationBar.SetupNavigationItems(static _ => SceneManager.Instance.PopScene(),
            RAID_BOSS_RALLY_SELECT_ALLIES_FORMAT.Format(_selected.Count, MostAllies),
            sortFilterButtonAction: _ => CardFilterModalModel.Open(_heroSorter, CardFilterModalModel.SORT_HEROES).Then(this, OnHeroSortSpecUpdated),
            isSortOn: _heroSorter.HasSetFilters);
        var (canCall, isAttack) = (Callable.Take(MostAllies).Any(), Model.RaidBattleInfo is not null);
        AutoRallyButton.Disabled = !canCall;
        // If there is nobody to call, the player attacks alone.
        RallyButton.Disabled = _selected.Count == 0 && (canCall || !isAttack);
        AttackAndRallyText.Active = canCall && isAttack;
    }

    /// <summary>Keeps the selected players, and adds others until the limit is reached.</summary>
    private void AutoRally()
    {
        _selected.AddRange(Callable.Except(_selected).Take(MostAllies - _selected.Count).ToList());
        Rally(isAutoRally: true);
    }

    // --- Calling

    private void Rally(bool isAutoRally)
    {
        if (Model.RaidBattleInfo is { } attack)
        {
            // The start of the battle calls them.
            Model.RemoveFromStack = true;
            SceneManager.Instance.PushScene(attack.CreateBattle(Observed, _selected));
        }
        else StartRoutine(RallyAllies(isAutoRally));
    }

    private IEnumerator RallyAllies(bool isAutoRally)
    {
        var (boss, ids) = (Observed.RaidBoss, _selected.ConvertAll(static ally => ally.GamerId));
        var rally = ThriftServer.Instance.SendWithErrors(new RBShareRequest(boss.Id, ids));
        yield return rally.Blocking($"{RAID_BOSS_RALLYING}");
        if (rally.Error is { } error)
        {
            var text = error.ErrorReason switch
            {
                ErrorReason.RaidBoss_BossIsDead => RAID_BOSS_RALLY_KILLED_BODY_FORMAT,
                ErrorReason.RaidBoss_BossHasEscaped => RAID_BOSS_RALLY_ESCAPED_BODY_FORMAT,
                _ => RAID_BOSS_RALLY_NOT_AVAILABLE_BODY_FORMAT,
            };
            ErrorPopup.ShowAlertOne($"{RAID_BOSS_RALLY_NOT_AVAILABLE_TITLE}", text.Format(boss.Display), $"{RAID_BOSS_RALLY_OK}", _ =>
            {
                Observed.RaidBossNeedsRefresh(null);
                SceneManager.Instance.PopScene();
            });
            yield break;
        }
        if (rally.Payload is not { } answer) yield break;
        Analytics.Instance.RaidBossRally(boss, ids, isAutoRally, _guildMembers);
        // Others may have called some of them meanwhile.
        var called = RaidBossRally.NewlyCalled(_selected, Observed, answer.Participants);
        Observed.RaidBossDidChange(answer.RaidBoss, answer.Participants, sourceId: null, called);
        SceneManager.Instance.PopScene();
    }
}
