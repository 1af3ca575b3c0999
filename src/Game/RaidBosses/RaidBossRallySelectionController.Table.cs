using QV.Config;
using Vantorial.Engine;

namespace QV;

// The table: guild mates, then friends.
public sealed partial class RaidBossRallySelectionController
{
    private static readonly LocalizedString
        RAID_BOSS_RALLY_ALLIES = LocalizedString.Create("RAID_BOSS_RALLY_ALLIES", "ALLIES"),
        RAID_BOSS_RALLY_GUILD_MEMBERS = LocalizedString.Create("RAID_BOSS_RALLY_GUILD_MEMBERS", "GUILD MEMBERS"),
        RAID_BOSS_RALLY_NO_FRIENDS = LocalizedString.Create("RAID_BOSS_RALLY_NO_FRIENDS", "Make friends, and somebody will hear you call."),
        RAID_BOSS_RALLY_NOBODY_PASSES = LocalizedString.Create("RAID_BOSS_RALLY_NOBODY_PASSES", "Nobody passes the filters.");

    private ObjectPool _cards = null!, _headers = null!, _notes = null!;
    private TableSections? _table;
    private SceneObject? _guildAd;

    protected override void OnDestroyed()
    {
        foreach (var pool in new[] { _cards, _headers, _notes }) pool?.Destroy();
        base.OnDestroyed();
    }

    private void CreateTable()
    {
        (_cards, _headers, _notes) = (ObjectPool.Of("raidBosses/ally", Store), ObjectPool.Of("ui/listHead", Store), ObjectPool.Of("allies/note", Store));
        _guildAd = _guildMembers.Count > 0 ? null : GuildAd.Create(AssetLoader, Store);
        _table = new(Table);
    }

    private void ResortHeroes()
    {
        var heroes = _heroSorter.FilterHeroes();
        _table!.Reload(
        [
            Section("Guildmember", heroes.FindAll(hero => _guildMembers.Contains(hero.Owner!)), RAID_BOSS_RALLY_GUILD_MEMBERS, RAID_BOSS_RALLY_NOBODY_PASSES,
                _guildAd),
            Section("Friend", heroes.FindAll(hero => _friends.Contains(hero.Owner!)), RAID_BOSS_RALLY_ALLIES, _friends.Count == 0 ? RAID_BOSS_RALLY_NO_FRIENDS
                : RAID_BOSS_RALLY_NOBODY_PASSES),
        ]);
    }

    /// <param name="empty">Explains why the list is empty, unless there is an object for it.</param>
    private HeroListSection Section(string name, List<Profile.Hero> heroes, LocalizedString header, LocalizedString empty, SceneObject? emptyObject = null) =>
        new(name, _cards, SetupCard, Store)
        {
            Heroes = heroes, HeaderString = () => $"{header}", HeaderObjectPool = _headers,
            FooterString = () => $"{empty}", FooterObjectPool = heroes.Count == 0 ? _notes : null, FooterObject = heroes.Count == 0 ? emptyObject : null,
        };

    private void SetupCard(SceneObject card, Profile.SocialBasicInfo ally)
    {
        card.Need<RaidBossRallySocialCard>().Setup(ally, Observed, _selected.IndexOf(ally));
        card.GetOrAdd<DarkenButton>().Setup(_ => Toggle(ally));
    }
}
