using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Lists the players who can help: guild members, friends and, for battles, adventurers. The player can sort and filter them.
/// </summary>
/// <param name="store">The parent of objects that are out of view.</param>
/// <param name="screen">The model of the screen, for analytics.</param>
/// <param name="choose">Called when the player taps somebody who can help now.</param>
public sealed class AllyLists(TableRect table, SceneObject store, AssetLoader loader, SceneModel screen, Action<SocialBasicInfo> choose) : IStaticLocalizer
{
    private const string CardPrefab = "allies/ally", SectionHeaderPrefab = "ui/listHead", DarkGrayTextPrefab = "allies/note";
    private const float SectionSpacing = 10, JumpSeconds = 0.2f, JumpScale = 0.1f;

    private static readonly LocalizedString
        HELPER_SELECTION_ADD_FRIENDS_FORMAT = LocalizedString.Create("HELPER_SELECTION_ADD_FRIENDS_FORMAT",
            "Add adventurers as friends after battle!\nWhen friends thank you, you get more {currencyName}."),
        HELPER_SELECTION_ADVENTURERS_GET_FORMAT = LocalizedString.Create("HELPER_SELECTION_ADVENTURERS_GET_FORMAT",
            "Adventurers get {currencyAmount:N0} {currencyName}."),
        HELPER_SELECTION_FRIENDS_GET_FORMAT = LocalizedString.Create("HELPER_SELECTION_FRIENDS_GET_FORMAT", "Friends get {currencyAmount:N0} {currencyName}."),
        HELPER_SELECTION_GUILDS_GET_FORMAT = LocalizedString.Create("HELPER_SELECTION_GUILDS_GET_FORMAT",
            "Guild Members get {currencyAmount:N0} {currencyName}."),
        HELPER_SELECTION_NOBODY_FREE = LocalizedString.Create("HELPER_SELECTION_NOBODY_FREE", "They are all resting, or hidden by the filter."),
        NextReturnFormat = LocalizedString.CreateString("Nobody is free now. Somebody is back in {0}."),
        HELPER_SELECTION_GUILD_HEADER_FORMAT = LocalizedString.CreateString("GUILD MEMBERS ({0}/{1})"),
        HELPER_SELECTION_FRIENDS_HEADER_FORMAT = LocalizedString.CreateString("FRIENDS ({0}/{1})"),
        HELPER_SELECTION_ADVENTURERS_HEADER = LocalizedString.CreateString("ADVENTURERS");

    private readonly ObjectPool
        _cards = ObjectPool.Of(CardPrefab, store), _headers = ObjectPool.Of(SectionHeaderPrefab, store), _notes = ObjectPool.Of(DarkGrayTextPrefab, store);
    private readonly TableSections _table = new(table);
    private readonly HashSet<SocialBasicInfo>
        _allFriends = [.. (Player.Friends ?? []).Values.Where(HasLeader)], _allGuildMembers = [.. GuildMembers.Where(HasLeader)];

    private IReadOnlyList<ITableDataSourceSectionProvider> _head = [];
    private HeroListSection _guildSection = null!, _friendSection = null!;
    private HeroListSection? _adventurerSection;
    private CardFilterSpec _masterHeroSorter = null!;

    /// <summary>Whether the allies are sent on a mission. Then those who still have the rewards of another one can't go.</summary>
    private bool _isForAllyMission;

    /// <summary>The player's settings. The screen's model keeps them while other screens are open.</summary>
    public CardFilterSpec Spec => _masterHeroSorter;

    private static Data Data => ConfigManager.Data;
    private static Player Player => ProfileManager.Player;
    private static IEnumerable<SocialBasicInfo> GuildMembers =>
        Player.InGuild ? Player.GuildMembers?.Where(static mate => mate.GamerId != Player.BasicInfo?.GamerId) ?? [] : [];

    /// <summary>Loads what the lists need. The screen calls it with its other assets.</summary>
    public static void LoadAssets(AssetLoader loader) => GuildAd.Load(loader);

    /// <param name="head">The sections above the lists.</param>
    /// <param name="strangers">Null for activities that only friends and guild members can help with.</param>
    /// <param name="saved">The settings from the last time that the screen was shown.</param>
    public void Setup(IReadOnlyList<ITableDataSourceSectionProvider> head, IReadOnlyCollection<SocialBasicInfo>? strangers, CardFilterSpec? saved)
    {
        (_head, _isForAllyMission) = (head, strangers is null);
        var allies = _allFriends.Concat(_allGuildMembers).Concat(strangers?.Where(HasLeader) ?? []);
        _masterHeroSorter = CardFilterManager.Instance.GetAllyFilterSpec([.. allies.Select(static ally => ally.GetProfileHero(Data))], defaults: false);
        if (saved is not null) _masterHeroSorter.CopySettings(saved);
        var settings = Data.Settings;
        _guildSection = Section("Guildmember", GuildHeaderString, FooterText(HELPER_SELECTION_GUILDS_GET_FORMAT, settings.GuildHonorPoints), OnAllyTapped,
            _allGuildMembers, _allGuildMembers.Count > 0 ? null : GuildAd.Create(loader, store));
        _friendSection = Section("Friend", FriendHeaderString,
            FooterText(_allFriends.Count == 0 ? HELPER_SELECTION_ADD_FRIENDS_FORMAT : HELPER_SELECTION_FRIENDS_GET_FORMAT, settings.FriendHonorPoints),
            OnAllyTapped, _allFriends);
        if (strangers is not null)
            _adventurerSection = Section("Adventurer", static () => $"{HELPER_SELECTION_ADVENTURERS_HEADER}",
                FooterText(HELPER_SELECTION_ADVENTURERS_GET_FORMAT, settings.StrangerHonorPoints), choose, everybody: [], suppressOverlays: true);
    }

    /// <summary>Fills the table, which takes a frame of its own.</summary>
    public IEnumerator Show()
    {
        yield return null;
        ResortHeroes();
        table.StartRoutine(_table.Watch(Resting, ResortHeroes));
    }

    /// <summary>
    /// Returns how many allies are resting and how many have brought rewards, and the notes below the lists, which change each minute while nobody
    /// is free.
    /// </summary>
    private (int, int, string, string) Resting()
    {
        List<SocialBasicInfo> allies = [.. _allFriends, .. _allGuildMembers];
        return (allies.Count(static ally => ally.IsResting(Data, Player)), allies.Count(ally => MissionOf(ally) is not null), _friendSection.FooterString!(),
            _guildSection.FooterString!());
    }

    /// <summary>Opens the filter window.</summary>
    /// <param name="changed">Gets whether the settings differ from the defaults.</param>
    public void OpenFilter(Action<bool> changed) => CardFilterModalModel.Open(_masterHeroSorter, CardFilterModalModel.SORT_HEROES).Then(table, spec =>
    {
        // Without any filter, the player wants the defaults, which hide those who can't help.
        if (spec.SelectedItemForFilterType.Count == 0) spec = CardFilterManager.Instance.GetAllyFilterSpec(_masterHeroSorter.Heroes!, defaults: true);
        _masterHeroSorter.CopySettings(spec);
        CardFilterManager.Instance.SetAllyFilterSpec(spec);
        ResortHeroes();
        changed(_masterHeroSorter.HasSetFilters);
    });

    public void Destroy()
    {
        foreach (var pool in new[] { _cards, _headers, _notes }) pool.Destroy();
    }

    /// <param name="everybody">Includes those whom the filter hides.</param>
    private HeroListSection Section(string name, Func<string> header, string footer, Action<SocialBasicInfo> tapped, HashSet<SocialBasicInfo> everybody,
        SceneObject? footerObject = null, bool suppressOverlays = false)
    {
        HeroListSection section = null!;
        return section = new(name, _cards, Show, store)
        {
            Spacing = SectionSpacing, HeaderString = header, HeaderObjectPool = _headers,
            FooterString = () => section.Heroes.Count == 0 && everybody.Count > 0 ? $"{WhyNobody(everybody)}\n{footer}" : footer,
            FooterObjectPool = _notes, FooterObject = footerObject,
        };

        void Show(SceneObject item, SocialBasicInfo ally)
        {
            item.Need<HelperSelectionHeroCard>().Setup(ally, suppressOverlays, hasRewards: MissionOf(ally) is not null);
            item.Need<DarkenButton>().Setup(_ =>
            {
                if (!ally.IsResting(Data, Player) && MissionOf(ally) is null) Jump(item);
                tapped(ally);
            });
        }
    }

    private string WhyNobody(HashSet<SocialBasicInfo> everybody)
    {
        // Considers only allies whom the filter would show if they were free.
        var spec = _masterHeroSorter.Copy();
        spec.Select(CardFilterType.Unavailable, FilterBoolean.True);
        var minutes = spec.FilterHeroes().Select(static hero => hero.Owner!).Where(ally => everybody.Contains(ally) && !ally.IsInactive(Data))
            .Select(static ally => (int)Math.Ceiling(ally.RestingTime(Data, Player).TotalMinutes)).Where(static minutes => minutes > 0).DefaultIfEmpty().Min();
        return minutes > 0 ? NextReturnFormat.Format(TimerDisplayUtil.FormatDuration(TimeSpan.FromMinutes(minutes))) : $"{HELPER_SELECTION_NOBODY_FREE}";
    }

    /// <summary>The jump goes on while the next screen appears.</summary>
    private static void Jump(SceneObject item) =>
        item.Count(0, 1, JumpSeconds, part => item.Transform.LocalScale = new(1 + JumpScale * MathF.Sin(MathF.PI * part)));

    private string GuildHeaderString() => HELPER_SELECTION_GUILD_HEADER_FORMAT.Format(_guildSection.Heroes.Count, _allGuildMembers.Count);
    private string FriendHeaderString() => HELPER_SELECTION_FRIENDS_HEADER_FORMAT.Format(_friendSection.Heroes.Count, _allFriends.Count);

    /// <summary>A player who is both a friend and a guild member has two records, and is listed twice. Lists without heroes come last.</summary>
    private void ResortHeroes()
    {
        var heroes = _masterHeroSorter.FilterHeroes();
        _friendSection.Heroes = heroes.FindAll(hero => _allFriends.Contains(hero.Owner!));
        _guildSection.Heroes = heroes.FindAll(hero => _allGuildMembers.Contains(hero.Owner!));
        List<ITableDataSourceSectionProvider> lists = [];
        if (_adventurerSection is not null)
        {
            _adventurerSection.Heroes = heroes.FindAll(hero => !_allFriends.Contains(hero.Owner!) && !_allGuildMembers.Contains(hero.Owner!));
            lists.Add(_adventurerSection);
        }
        foreach (var section in new[] { _friendSection, _guildSection }) lists.Insert(section.Heroes.Count > 0 ? 0 : lists.Count, section);
        _table.Reload([.. _head, .. lists]);
    }

    /// <summary>A new release may have removed the hero.</summary>
    private static bool HasLeader(SocialBasicInfo ally) => Data.Heroes.ContainsKey(ally.LeaderConfigHeroId);

    /// <summary>Returns the id of the mission whose rewards have to be claimed before the ally can go on another one.</summary>
    private string? MissionOf(SocialBasicInfo ally) =>
        _isForAllyMission ? AllyMissionManager.Instance.AllyMissionIdWithAllyGamerId(ally.GamerId) : null;

    /// <summary>Resting players don't react. Those who have brought rewards show them, and inactive ones their profile.</summary>
    private void OnAllyTapped(SocialBasicInfo ally)
    {
        if (ally.IsResting(Data, Player)) return;
        if (MissionOf(ally) is { } mission)
        {
            AllyMissionManager.Instance.OnAllyMissionPressed(mission);
            return;
        }
        if (!ally.IsInactive(Data))
        {
            choose(ally);
            return;
        }
        Analytics.Instance.NavigationButtonPress($"{screen.Scene}", screen.AnalyticsDetails, $"{Scene.PlayerProfile}", "", "", ally.GamerId);
        SceneManager.Instance.PushScene(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(ally));
    }

    private static string FooterText(LocalizedString text, int amount)
    {
        var honor = Data.Currencies[Data.Settings.HonorPointsCurrencyId].Display;
        return WordedText.Fill(Number($"{text}"), Number(text.Value!), $"{honor}", amount);

        static string Number(string format) => NamedFormat.Number(format, "currencyName", "currencyAmount");
    }
}
