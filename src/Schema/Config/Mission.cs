namespace QV.Config;

public partial class Mission : IConfigSetup, IRestrictedSituationProvider
{
    public enum FeaturedRewardCategory { Regular, FirstVictory }

    public enum CostCurrency { Currency, RaidTicket }

    private Data _data = null!;

    /// <summary>The region, or null for missions outside of the campaign.</summary>
    public Region? Region { get; private set; }

    /// <summary>The dungeon quest, or null if the mission doesn't belong to one.</summary>
    public DungeonQuest? DungeonQuest { get; private set; }

    /// <summary>The next mission, also across regions. Null for the last one.</summary>
    public Mission? NextMission { get; private set; }

    /// <summary>The index in the parent's list, or -1 if it isn't listed there.</summary>
    public int IndexInRegion { get; private set; }

    public EnvironmentAsset? EnvironmentAsset { get; private set; }
    public MusicAsset? MusicAsset { get; private set; }
    public MusicAsset? BossMusicAsset { get; private set; }

    /// <summary>Skills that are active in all battles of the mission.</summary>
    public List<Skill> Skills { get; private set; } = [];

    /// <inheritdoc cref="Skills"/>
    public List<EnemySkill> EnemySkills { get; private set; } = [];

    /// <summary>The world or quest of the mission. For battles without a configured mission, the boss or guild war.</summary>
    public ISituationProvider? ParentSituation
    {
        get => field ?? (ParentId is null ? WarnOfParent($"Mission {MissionId} of type {ParentType} did not have a ParentId.") : ParentType switch
        {
            MissionParentType.Region => Region?.World,
            MissionParentType.DungeonQuest => _data.DungeonQuests.GetValueOrDefault(ParentId),
            MissionParentType.Practice => _data.PracticeBattleSettings,
            // The battle assigns these, since they are not in the configuration.
            MissionParentType.RaidBoss or MissionParentType.GuildWar => null,
            _ => WarnOfParent($"Mission {MissionId} missing SituationIds for {ParentType}"),
        });
        set;
    }

    private ISituationProvider? WarnOfParent(string text)
    {
        (_data?.Context ?? DataContext.Default).Warn(text);
        return null;
    }

    public void Setup(Data data)
    {
        _data = data;
        EnvironmentAsset = Find(data.EnvironmentAssets, EnvironmentAssetId);
        (MusicAsset, BossMusicAsset) = (Find(data.MusicAssets, MusicAssetId), Find(data.MusicAssets, BossMusicAssetId));
        Region = null;
        DungeonQuest = null;
        NextMission = null;
        IndexInRegion = 0;
        (Skills, EnemySkills) = ([], []);
        if (ParentType == MissionParentType.Region)
        {
            Region = data.Regions[ParentId];
            Link(data.RegionMissionIdsLookup[Region.RegionId].MissionIds);
            if (NextMission is null && Region.NextRegion is { } next && data.RegionMissionIdsLookup[next.RegionId].MissionIds is [var first, ..])
                NextMission = data.Missions[first];
        }
        else if (ParentType == MissionParentType.DungeonQuest)
        {
            DungeonQuest = data.DungeonQuests[ParentId];
            Link(data.DungeonQuestMissionIdsLookup[DungeonQuest.DungeonQuestId].MissionIds);
        }
    }

    /// <summary>Returns the mission's own situations, or those of its world or quest.</summary>
    public List<string> GetAttackerSituationIds() => SituationIds is { Count: > 0 } own ? own : ParentSituation?.GetAttackerSituationIds() ?? [];

    public List<string> GetDefenderSituationIds() => ParentSituation?.GetDefenderSituationIds() ?? [];

    /// <inheritdoc/>
    public bool CardIsAvailable(Profile.Hero hero) => ParentSituation is IRestrictedSituationProvider parent && parent.CardIsAvailable(hero);

    /// <inheritdoc/>
    public bool CardIsAvailable(Profile.Relic relic) => ParentSituation is IRestrictedSituationProvider parent && parent.CardIsAvailable(relic);

    internal void AddSkill(Skill skill)
    {
        if (!Skills.Contains(skill)) Skills.Add(skill);
    }

    internal void AddEnemySkill(EnemySkill skill)
    {
        if (!EnemySkills.Contains(skill)) EnemySkills.Add(skill);
    }

    /// <summary>Returns null for an empty id; any other id has to exist.</summary>
    private static T? Find<T>(OrderedMap<string, T> table, string id) where T : class => string.IsNullOrEmpty(id) ? null : table[id];

    private void Link(List<string> siblings)
    {
        IndexInRegion = siblings.IndexOf(MissionId);
        if (IndexInRegion >= 0 && IndexInRegion + 1 < siblings.Count) NextMission = _data.Missions[siblings[IndexInRegion + 1]];
    }
}
