using System.Collections;
using QV.Protocol.Debug;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Opens a raid boss in each of its states: in the list, on its screen, and with its rewards. The local server creates them.</summary>
public sealed class RaidBossStatesController : SceneController<RaidBossStatesModel>
{
    private const string Boss = "raid_paper_dragon", Activity = "paper_dragon";

    private static readonly RaidBoss.State[] States = [.. Enum.GetValues<RaidBoss.State>().Where(static state => state != RaidBoss.State.None)];

    [Set] public required BattleModeRow List { get; init; }
    [Set] public required BattleModeRow Details { get; init; }
    [Set] public required BattleModeRow Rewards { get; init; }

    public override IEnumerator SetupLayout()
    {
        GalleryMenu.Close(World);
        // Skips the questions for new players.
        StartupManager.Instance.LegalizedSetup();
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        if (Model.Bosses is null)
        {
            var old = Ids().ToHashSet();
            foreach (var state in States) yield return ThriftServer.Instance.Send(new SpawnRaidBossRequest(Boss, level: 5) { State = $"{state}" });
            Model.Bosses = [.. Ids().Where(id => !old.Contains(id))];
        }
        var list = 0;
        List.Setup(["All of them", "With its own heading"], 0, choice => list = choice,
            () => NavigationUtil.Open(new RaidBossListModel(list == 0 ? Activity : AddOwnHeading())));
        Offer(Details, 0, static boss => new RaidBossDetailsModel { RaidBossInstance = boss });
        Offer(Rewards, 1, static boss => new RaidBossRewardsModel { RaidBossObservable = boss, UseNoScore = true, ShowAllTimeBest = false });
    }

    /// <summary>Adds an activity with the same bosses, whose header replaces "Available bosses".</summary>
    private static string AddOwnHeading()
    {
        const string Id = "gallery_raid", Header = "gallery_raid_header";
        var data = ConfigManager.Data;
        var like = data.RaidBossActivities[Activity];
        data.Assets[Header] = new() { AssetId = Header, AssetPath = "templates/gallery/raidHeader" };
        data.RaidBossActivities[Id] = new()
        {
            RaidBossActivityId = Id, Display = like.Display, Gate2 = like.Gate2, RaidBossListIds = like.RaidBossListIds,
            DisplayCurrencyIds = like.DisplayCurrencyIds, ListHeaderAssetId = Header, ListHeaderTemplateIds = like.ListHeaderTemplateIds,
        };
        return Id;
    }

    private void Offer(BattleModeRow row, int index, Func<RaidBossObservable, SceneModel> open) =>
        row.Setup([.. States.Select(static state => $"{state}")], Model.Choices[index], choice => Model.Choices[index] = choice, () =>
        {
            // Bosses whose rewards were claimed are gone.
            if (ProfileManager.Player.RaidBosses!.Find(boss => boss.Id == Model.Bosses![Model.Choices[index]]) is not { } boss) return;
            var observable = new RaidBossObservable(boss);
            // The profile doesn't know the other fighters.
            observable.RaidBossNeedsRefresh(null);
            SceneManager.Instance.PushScene(open(observable));
        });

    private static IEnumerable<string> Ids() => ProfileManager.Player.RaidBosses?.Select(static boss => boss.Id) ?? [];
}
