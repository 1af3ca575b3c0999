using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists guild mates, friends and strangers with their leaders. A tap selects the ally for the mission.</summary>
public sealed class HelperSelectionController : SceneController<HelperSelectionModel>, ITableDataSource, IStaticLocalizer
{
    private static readonly LocalizedString HELPER_SELECTION_GUILD = LocalizedString.Create("HELPER_SELECTION_GUILD", "Guild Mates");
    private static readonly LocalizedString HELPER_SELECTION_FRIENDS = LocalizedString.Create("HELPER_SELECTION_FRIENDS", "Friends");
    private static readonly LocalizedString HELPER_SELECTION_STRANGERS = LocalizedString.Create("HELPER_SELECTION_STRANGERS", "Adventurers");

    private readonly List<(LocalizedString Title, List<SocialBasicInfo> Players)> _sections = [];
    private ObjectPool _rows = null!, _headers = null!;

    [Set] public required TableRect Table { get; init; }

    public override SceneModel DebugSceneModel() => new HelperSelectionModel(MissionFlow.First.MissionId);

    public override IEnumerator SetupAssetDependencies()
    {
        yield return Model!.Strangers;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        var player = ProfileManager.Player!;
        var mates = player.InGuild ? player.GuildMembers?.FindAll(mate => mate.GamerId != player.BasicInfo?.GamerId) ?? [] : [];
        var mateIds = mates.Select(static mate => mate.GamerId).ToHashSet();
        Add(HELPER_SELECTION_GUILD, mates);
        Add(HELPER_SELECTION_FRIENDS, [.. (player.Friends ?? []).Values.Where(friend => mateIds.Add(friend.GamerId))]);
        Add(HELPER_SELECTION_STRANGERS, [.. (Model!.Strangers.Payload?.Strangers ?? []).Where(stranger => mateIds.Add(stranger.GamerId))]);

        _rows = ObjectPool.Of("missions/helper", Object, initialSize: 3);
        _headers = ObjectPool.Of("ui/sectionHeader", Object, initialSize: 1);
        Table.DataSource = this;
        Table.ReloadDataAndUI();
        Table.VerticalNormalizedPosition = Model.VerticalNormalizedPosition;
        StartRoutine(SetupTutorial());
        yield break;
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        Model!.VerticalNormalizedPosition = Table.VerticalNormalizedPosition;
        yield break;
    }

    public int NumberOfSections(TableRect tableRect) => _sections.Count;
    public int NumberOfItems(TableRect tableRect, int section) => _sections[section].Players.Count;
    public Vector2 SizeForItem(TableRect tableRect, int section, int index) => _rows.ReferencedObject!.Rect.Size;
    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => _rows.PoolObject(obj);

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        var (row, helper) = (_rows.SpawnObject(), _sections[section].Players[index]);
        row.Need<HelperRow>().Setup(helper, () => SceneManager.Instance.PushScene(new BattlePreparationSceneModel(Model!.MissionId, helper)));
        return row;
    }

    public Vector2 SizeForHeader(TableRect tableRect, int section) => _headers.ReferencedObject!.Rect.Size;
    public void RecycleHeader(TableRect tableRect, int section, SceneObject obj) => _headers.PoolObject(obj);

    public SceneObject HeaderItem(TableRect tableRect, int section)
    {
        var header = _headers.SpawnObject();
        header.GetBelow<Label>(inactiveToo: true)!.Text = $"{_sections[section].Title}";
        return header;
    }

    private void Add(LocalizedString title, List<SocialBasicInfo> players)
    {
        if (players.Count > 0) _sections.Add((title, players));
    }
}
