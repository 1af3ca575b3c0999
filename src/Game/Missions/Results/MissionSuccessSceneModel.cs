using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.POW;

namespace QV;

/// <summary>
/// The results of a mission that was won in battle, or finished with raid tickets. The constructor for battles reports the
/// victory to the server, which then grants the rewards.
/// </summary>
public sealed class MissionSuccessSceneModel : SceneModel
{
    private readonly ThriftServer.Response<EndMissionResponse>? _endMissionResponse;
    private readonly ThriftServer.Response<RaidTicketMissionResponse>? _raidTicketMissionResponse;
    private bool _hasTakenAnswer;

    public List<Reward> FirstVictoryRewards { get; } = [];

    /// <summary>The drops of all enemies of the mission.</summary>
    public List<Reward> DroppedRewards { get; } = [];

    public bool IsRaidTicket => _raidTicketMissionResponse is not null;

    /// <summary>The ally whose leader fought too, or null.</summary>
    public SocialBasicInfo? Helper { get; }

    public int MoveCount { get; }

    /// <summary>Whether the mission rewards a low number of moves with stars.</summary>
    public bool ShowMoveCount { get; }

    public string MissionId { get; private set; }

    /// <summary>Empty for raid tickets until the response arrives.</summary>
    public string MissionInstanceId { get; private set; } = "";

    /// <summary>A release that arrived during the battle may lack it.</summary>
    public Mission Mission { get; }

    /// <summary>The server pays none for a mission that its release lacks.</summary>
    public int MissionXpGained => ConfigManager.Data.Missions.GetValueOrDefault(MissionId)?.PlayerXpGained ?? 0;

    // The state of the screen, for when it is shown again.

    public bool ShowAnimations { get; set; } = true;
    public bool PlayVictoryMusic { get; set; } = true;
    public float TreasuresHorizontalPosition { get; set; }
    public bool AddFriendButtonActive { get; set; }

    public override Scene Scene => Scene.MissionSuccess;
    public override Interruptions Interruptions => Interruptions.None;
    public override string Music => MusicTrack.VictoryLoop;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.VictoryLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.StatusBarBackgroundHidden;
    public override string AnalyticsDetails => MissionId;

    public MissionSuccessSceneModel(string missionInstanceId, Mission mission, SocialBasicInfo? helper, int moveCount, ProofOfWork pow)
    {
        MissionInstanceId = missionInstanceId;
        (Mission, MissionId) = (mission, mission.MissionId);
        Helper = helper;
        MoveCount = moveCount;
        AddFriendButtonActive = true;
        ShowMoveCount = Mission.ParentType != MissionParentType.Region
            || !ConfigManager.Data.Regions.TryGetValue(Mission.ParentId, out var region) || !string.IsNullOrEmpty(region.RewardCurrencyId);
        _endMissionResponse = Vantorial.Engine.World.Current.Service<VictoryReport>().Send(new(missionInstanceId, moveCount) { ProofOfWork = pow });
    }

    public MissionSuccessSceneModel(ThriftServer.Response<RaidTicketMissionResponse> raidTicketMissionResponse, string raidTicketMissionId) =>
        (_raidTicketMissionResponse, MissionId, Mission) = (raidTicketMissionResponse, raidTicketMissionId, ConfigManager.Data.Missions[raidTicketMissionId]);

    private MissionSuccessSceneModel(string missionId, SocialBasicInfo helper, int moveCount)
    {
        (Mission, MissionId) = (ConfigManager.Data.Missions[missionId], missionId);
        Helper = helper;
        MoveCount = moveCount;
        ShowMoveCount = true;
        AddFriendButtonActive = true;
    }

    /// <summary>Creates a sample victory for previews, without a server request.</summary>
    public static MissionSuccessSceneModel Preview(Random random)
    {
        var data = ConfigManager.Data;
        var mission = data.Missions.Values.First(static mission => mission.TwoStarMoveAmount > 0);
        var helper = new SocialBasicInfo("empty", "Marigold", DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC()), 0, 30, 0, 47,
            data.Heroes.Keys.Except(data.Enemies.Keys).ElementAt(random.Next(5)), 0);
        var preview = new MissionSuccessSceneModel(mission.MissionId, helper, random.Next(1, mission.TwoStarMoveAmount + 1));
        preview.AddFirstVictoryRewards([new(data.Settings.HardCurrencyId, LootItemType.Currency, 10)]);
        preview.DroppedRewards.AddRange([
            new(data.Heroes.Keys.First(), LootItemType.Hero, 0), new(Any(data.Relics), LootItemType.Relic, 0),
            new(Any(data.Catalysts), LootItemType.Catalyst, random.Next(1, 100)),
            new(data.Settings.GoldCurrencyId, LootItemType.Currency, random.Next(1, 1000)), new(Any(data.Gifts), LootItemType.Gift, random.Next(1, 100)),
        ]);
        return preview;

        string Any<T>(OrderedMap<string, T> table) => table.Keys.ElementAt(random.Next(table.Count));
    }

    /// <summary>Reports a mission finished with raid tickets to analytics, once.</summary>
    public void ReportRaidTicket()
    {
        if (_raidTicketMissionResponse?.Payload is not { } tickets) return;
        Analytics.Instance.MissionTicketStart(tickets);
        Analytics.Instance.MissionTicketSuccess(tickets);
        foreach (var reward in LootUtils.CoalesceRewards(DroppedRewards, sortByType: false, null))
            Analytics.Instance.MissionTicketReward(tickets, $"{reward.Type}", reward.Id, reward.Amount);
    }

    /// <summary>Whether the raid tickets were refused. The player has read why.</summary>
    public bool IsRefused => _raidTicketMissionResponse is { Failed: true };

    /// <summary>Whether the server has paid the rewards. For raid tickets, the response also contains them.</summary>
    public bool IsResponseDone
    {
        get
        {
            if (_raidTicketMissionResponse is null) return _endMissionResponse?.Done ?? true;
            if (!_raidTicketMissionResponse.Done) return false;
            if (_hasTakenAnswer || _raidTicketMissionResponse.Payload?.StartMissionResponse is not { } start) return true;
            _hasTakenAnswer = true;
            (MissionInstanceId, MissionId) = (start.MissionInstanceId, start.MissionId);
            AddFirstVictoryRewards(start.FirstVictoryRewards);
            AddDroppedRewards(start.MissionWaves);
            return true;
        }
    }

    public void AddFirstVictoryRewards(List<Reward>? rewards) => FirstVictoryRewards.AddRange(rewards ?? []);

    public void AddDroppedRewards(List<MissionWave> waves) =>
        DroppedRewards.AddRange(waves.SelectMany(static wave => wave.Enemies).SelectMany(static enemy => enemy.Rewards));

    public void AddDroppedRewards(List<Reward> rewards) => DroppedRewards.AddRange(rewards);
}
