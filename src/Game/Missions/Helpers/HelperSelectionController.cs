using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists guild mates, friends and strangers with their leaders. A tap selects the ally for the mission.</summary>
public sealed class HelperSelectionController : SceneController<HelperSelectionModel>, IStaticLocalizer
{
    private static readonly LocalizedString HELPER_SELECTION_GUILD = LocalizedString.Create("HELPER_SELECTION_GUILD", "Guild Mates");
    private static readonly LocalizedString HELPER_SELECTION_FRIENDS = LocalizedString.Create("HELPER_SELECTION_FRIENDS", "Friends");
    private static readonly LocalizedString HELPER_SELECTION_STRANGERS = LocalizedString.Create("HELPER_SELECTION_STRANGERS", "Adventurers");

    /// <summary>Kept here, since the table only has a weak reference to it.</summary>
    private PlayerTable _players = null!;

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
        _players = new PlayerTable(Object, "missions/helper", (row, helper) =>
            row.Need<HelperRow>().Setup(helper, () => SceneManager.Instance.PushScene(new BattlePreparationSceneModel(Model!.MissionId, helper))));
        _players.Add(HELPER_SELECTION_GUILD, mates);
        _players.Add(HELPER_SELECTION_FRIENDS, (player.Friends ?? []).Values.Where(friend => mateIds.Add(friend.GamerId)));
        _players.Add(HELPER_SELECTION_STRANGERS, (Model!.Strangers.Payload?.Strangers ?? []).Where(stranger => mateIds.Add(stranger.GamerId)));
        Table.DataSource = _players;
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
}
