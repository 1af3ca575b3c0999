using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists a team's strength and the effects of its leaders, relics and scrolls.</summary>
public sealed class BattleTeamIntelSceneController : SceneController<BattleTeamIntelSceneModel>, ITableDataSource, IStaticLocalizer
{
    internal static readonly LocalizedString TEAM_INTEL_NO_LEADER = LocalizedString.Create("TEAM_INTEL_NO_LEADER", "Nobody leads this team.");
    private static readonly LocalizedString TEAM_INTEL_NO_RELIC = LocalizedString.Create("TEAM_INTEL_NO_RELIC", "This team has no relics.");
    private static readonly LocalizedString TEAM_INTEL_NO_USEFUL_RELIC = LocalizedString.Create("TEAM_INTEL_NO_USEFUL_RELIC",
        "The relics of this team have no effect here.");
    internal static readonly LocalizedString TEAM_INTEL_NO_SCROLL = LocalizedString.Create("TEAM_INTEL_NO_SCROLL", "No scrolls are taken along.");

    private readonly List<Section> _sections = [];
    private List<Profile.Hero> _heroesOnTeam = [];
    private ObjectPool _headers = null!, _rows = null!, _notes = null!;

    /// <summary>The rows of the opponent's skills. Their heights differ, so they are never recycled.</summary>
    private readonly List<SceneObject> _skills = [];

    [Set] public required TableRect Table { get; init; }

    /// <summary>The only row of its section. It is never recycled.</summary>
    [Set] public required TeamStats TeamStats { get; init; }

    /// <summary>The inactive parent of rows that the table doesn't show.</summary>
    [Set] public required SceneObject Store { get; init; }

    public override SceneModel DebugSceneModel() => Object.Scene.Name == $"{Scene.RaidBossTeamIntel}"
        ? RaidBossTeamIntelSceneModel.Sample()
        : new BattleTeamIntelSceneModel(ProfileManager.Player, ProfileManager.Player.TeamGroups![0].Teams[0]);

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        _headers = ObjectPool.Of("ui/sectionHeader", Store, initialSize: 3);
        _rows = ObjectPool.Of("team/buffed", Store, initialSize: 2);
        _notes = ObjectPool.Of("team/note", Store);
        FillSections();
        TeamStats.LoadWithTeam(Model.Team, Model.Player, Model.Scrolls, Model.Helper);
        Table.DataSource = this;
        Table.StickyHeaders = true;
        Table.ReloadDataAndUI();
        yield break;
    }

    public override void ControllerDidDisappear() => Table.SkipUpdateTableRect = true;

    public int NumberOfSections(TableRect tableRect) => _sections.Count;
    public int NumberOfItems(TableRect tableRect, int section) => _sections[section].Rows.Count;

    public Vector2 SizeForItem(TableRect tableRect, int section, int index) =>
        _sections[section].IsSkills ? _skills[index].Rect.Size : _sections[section].Rows[index] is null ? TeamStats.Rect.Size : SizeOf(_rows);

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        if (_sections[section].IsSkills) return _skills[index];
        if (_sections[section].Rows[index] is not { } show) return TeamStats.Object;
        var row = _rows.SpawnObject().Need<TeamBuffedView>();
        show(row);
        return row.Object;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj)
    {
        if (obj == TeamStats.Object || _skills.Contains(obj)) obj.SetParent(Store);
        else _rows.PoolObject(obj);
    }

    public Vector2 SizeForHeader(TableRect tableRect, int section) => SizeOf(_headers);
    public void RecycleHeader(TableRect tableRect, int section, SceneObject obj) => _headers.PoolObject(obj);

    public SceneObject HeaderItem(TableRect tableRect, int section)
    {
        var header = _headers.SpawnObject();
        header.Need<TableRectSectionHeader>().Text.Text = $"{_sections[section].Title}";
        return header;
    }

    public Vector2 SizeForFooter(TableRect tableRect, int section) => _sections[section].Note is null ? Vector2.Zero : SizeOf(_notes);
    public void RecycleFooter(TableRect tableRect, int section, SceneObject obj) => _notes.PoolObject(obj);

    public SceneObject? FooterItem(TableRect tableRect, int section)
    {
        if (_sections[section].Note is not { } text) return null;
        var note = _notes.SpawnObject();
        note.NeedBelow<Label>().Text = $"{text}";
        return note;
    }

    /// <summary>Explains why no relic is listed. A relic can have an effect in other battles alone.</summary>
    internal static LocalizedString NoteWithoutRelics(Profile.Team team) => team.EmptyRelics ? TEAM_INTEL_NO_RELIC : TEAM_INTEL_NO_USEFUL_RELIC;

    private static Vector2 SizeOf(ObjectPool pool) => pool.ReferencedObject.Rect.Size;

    private void FillSections()
    {
        var (team, player, helper) = (Model.Team, Model.Player, Model.Helper);
        _heroesOnTeam = team.GetEquippedHeroes(player.Heroes ?? []);
        if (helper is not null) _heroesOnTeam.Add(helper);
        var leaders = new[] { team.GetLeaderHero(player.Heroes ?? []), helper }.OfType<Profile.Hero>().ToList();
        var relics = team.GetEquippedRelics(player.Relics ?? []);

        _sections.Add(new(LocalizedCardStrings.TEAM_STATS, [null], null));
        _sections.Add(new(LocalizedCardStrings.LEADER_SKILLS, leaders.ConvertAll<Action<TeamBuffedView>?>(leader => row => row.Setup(leader, _heroesOnTeam)),
            leaders.Count == 0 ? TEAM_INTEL_NO_LEADER : null));
        if (Model.EnemySkills.Count > 0)
        {
            foreach (var skill in Model.EnemySkills)
            {
                var row = Store.Make("raidBosses/skill");
                row.Need<RaidBossIntelSkillView>().Setup(skill, _heroesOnTeam, relics);
                World.Layout.Rebuild(row.Rect);
                _skills.Add(row);
            }
            _sections.Add(new(LocalizedCardStrings.ENEMY_SKILLS, [.. _skills.Select(static _ => (Action<TeamBuffedView>?)null)], null) { IsSkills = true });
        }
        // Relics without an effect in this battle are not listed.
        var useful = relics.FindAll(relic => relic.ConfigRelic.AppliesTo(Model.SituationProvider));
        _sections.Add(new(LocalizedCardStrings.RELICS, useful.ConvertAll<Action<TeamBuffedView>?>(relic => row => row.Setup(relic, _heroesOnTeam)),
            useful.Count == 0 ? NoteWithoutRelics(team) : null));
        if (Model.ShowScrollsSection)
            _sections.Add(new(LocalizedCardStrings.SCROLLS,
                Model.Scrolls.ConvertAll<Action<TeamBuffedView>?>(scroll => row => row.Setup(scroll, _heroesOnTeam)),
                Model.Scrolls.Count == 0 ? TEAM_INTEL_NO_SCROLL : null));
    }

    /// <param name="Rows">Each entry fills a row; null is the row with the team's strength.</param>
    /// <param name="Note">The text to show if there are no rows.</param>
    private sealed record Section(LocalizedString Title, List<Action<TeamBuffedView>?> Rows, LocalizedString? Note)
    {
        /// <summary>Whether its rows are the opponent's skills.</summary>
        public bool IsSkills { get; init; }
    }
}
