using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.RB;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists guild mates and friends. The player selects some of them, and calls them to a raid boss.</summary>
public sealed class RaidBossRallySelectionController : SceneController<RaidBossRallySelectionModel>, IStaticLocalizer
{
    private static readonly LocalizedString
        RAID_BOSS_RALLY_ALLIES = LocalizedString.Create("RAID_BOSS_RALLY_ALLIES", "ALLIES"),
        RAID_BOSS_RALLY_GUILD_MEMBERS = LocalizedString.Create("RAID_BOSS_RALLY_GUILD_MEMBERS", "GUILD MEMBERS"),
        RAID_BOSS_RALLYING = LocalizedString.Create("RAID_BOSS_RALLYING", "Rallying..."),
        RAID_BOSS_RALLY_NOT_AVAILABLE_TITLE = LocalizedString.Create("RAID_BOSS_RALLY_NOT_AVAILABLE_TITLE", "RALLY NOT AVAILABLE"),
        RAID_BOSS_RALLY_NOT_AVAILABLE_BODY_FORMAT = LocalizedString.Create("RAID_BOSS_RALLY_NOT_AVAILABLE_BODY_FORMAT", "{0} is no longer available."),
        RAID_BOSS_RALLY_ESCAPED_BODY_FORMAT = LocalizedString.Create("RAID_BOSS_RALLY_ESCAPED_BODY_FORMAT", "{0} has escaped."),
        RAID_BOSS_RALLY_KILLED_BODY_FORMAT = LocalizedString.Create("RAID_BOSS_RALLY_KILLED_BODY_FORMAT", "{0} has been killed."),
        RAID_BOSS_RALLY_OK = LocalizedString.Create("RAID_BOSS_RALLY_OK", "OK"),
        RAID_BOSS_RALLY_SELECT_ALLIES_FORMAT = LocalizedString.Create("RAID_BOSS_RALLY_SELECT_ALLIES_FORMAT", "SELECT ALLIES {0}/{1}");

    private readonly List<SocialBasicInfo> _selected = [];
    private PlayerTable _allies = null!;

    [Set] public required TableRect Table { get; init; }
    [Set] public required DarkenButton RallyButton { get; init; }

    /// <summary>Selects those who were online last, and calls them.</summary>
    [Set] public required DarkenButton AutoRallyButton { get; init; }

    /// <summary>Visible if the player has neither friends nor guild mates.</summary>
    [Set] public required SceneObject NoFriendsText { get; init; }

    private RaidBossObservable Observed => Model!.RaidBossObservable;

    private int MostAllies => Observed.RaidBoss.RaidBossActivity is { MaxRallyFriends: > 0 and var most } ? most : int.MaxValue;

    private IEnumerable<SocialBasicInfo> Callable => _allies.Players.Where(ally => RaidBossRally.CanCall(ally, Observed));

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        yield return RaidBossRequests.SpawnSamples();
        callback(new RaidBossRallySelectionModel { RaidBossObservable = new(ProfileManager.Player!.RaidBosses![0]) });
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        var player = ProfileManager.Player!;
        var mates = player.InGuild ? player.GuildMembers?.FindAll(mate => mate.GamerId != player.BasicInfo?.GamerId) ?? [] : [];
        var mateIds = mates.Select(static mate => mate.GamerId).ToHashSet();
        _allies = new(Object, "raidBosses/ally", (row, ally) => row.Need<RaidBossRallySocialCard>().Setup(ally, Observed, _selected.IndexOf(ally), () => Toggle(ally)));
        _allies.Add(RAID_BOSS_RALLY_GUILD_MEMBERS, Sorted(mates));
        _allies.Add(RAID_BOSS_RALLY_ALLIES, Sorted((player.Friends ?? []).Values.Where(friend => !mateIds.Contains(friend.GamerId))));
        NoFriendsText.Active = _allies.IsEmpty;
        Table.DataSource = _allies;
        Table.ReloadDataAndUI();
        RallyButton.Setup(_ => StartRoutine(RallyAllies(isAutoRally: false)));
        AutoRallyButton.Setup(_ => AutoRally());
        ShowSelection();
        yield break;
    }

    /// <summary>Lists those who can be called first, and among them those who were online last.</summary>
    private IEnumerable<SocialBasicInfo> Sorted(IEnumerable<SocialBasicInfo> players) =>
        players.OrderByDescending(ally => RaidBossRally.CanCall(ally, Observed)).ThenByDescending(static ally => ally.LastActivity.ToDateTime());

    private void Toggle(SocialBasicInfo ally)
    {
        if (!_selected.Remove(ally))
        {
            if (_selected.Count >= MostAllies || !RaidBossRally.CanCall(ally, Observed)) return;
            _selected.Add(ally);
        }
        Table.ReloadUI(reloadEverything: true);
        ShowSelection();
    }

    private void ShowSelection()
    {
        NavigationBar.SetupNavigationItems(static _ => SceneManager.Instance.PopScene(), RAID_BOSS_RALLY_SELECT_ALLIES_FORMAT.Format(_selected.Count, MostAllies));
        RallyButton.Disabled = _selected.Count == 0;
        AutoRallyButton.Disabled = !Callable.Any();
    }

    /// <summary>Keeps the selected players, and adds others until the limit is reached.</summary>
    private void AutoRally()
    {
        _selected.AddRange(Callable.Except(_selected).Take(MostAllies - _selected.Count).ToList());
        StartRoutine(RallyAllies(isAutoRally: true));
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
            ErrorPopup.ShowAlertOne($"{RAID_BOSS_RALLY_NOT_AVAILABLE_TITLE}", text.Format(boss.Display), $"{RAID_BOSS_RALLY_OK}", static _ => SceneManager.Instance.PopScene());
            yield break;
        }
        if (rally.Payload is not { } answer) yield break;
        Analytics.Instance.RaidBossRally(boss, ids, isAutoRally, ProfileManager.Player is { InGuild: true, GuildMembers: { } mates } ? mates : []);
        Observed.RaidBossDidChange(answer.RaidBoss, answer.Participants, sourceId: null, _selected);
        SceneManager.Instance.PopScene();
    }
}
