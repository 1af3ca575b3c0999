namespace QV.Config;

public partial class Mission : IConfigSetup, ISituationProvider
{
    private Data? _data;

    public enum FeaturedRewardCategory { Regular, FirstVictory }

    public enum CostCurrency { Currency, RaidTicket }

    /// <summary>None for missions outside of the campaign.</summary>
    public Region? Region { get; private set; }

    /// <summary>From 0; -1 outside of the campaign.</summary>
    public int IndexInRegion { get; private set; } = -1;

    /// <summary>Skills that work in all its battles, whoever fights them.</summary>
    public List<Skill> Skills { get; private set; } = [];

    /// <inheritdoc cref="Skills"/>
    public List<EnemySkill> EnemySkills { get; private set; } = [];

    /// <summary>What it is part of: a world or quest, or, for a battle that no configuration describes, its boss or war.</summary>
    public ISituationProvider? ParentSituation
    {
        get => field ?? ParentType switch
        {
            MissionParentType.Region => Region?.World,
            MissionParentType.DungeonQuest => _data?.DungeonQuests.GetValueOrDefault(ParentId),
            MissionParentType.Practice => _data?.PracticeBattleSettings,
            _ => null,
        };
        set;
    }

    public void Setup(Data data)
    {
        _data = data;
        (Skills, EnemySkills) = ([], []);
        (Region, IndexInRegion) = (null, -1);
        if (ParentType != MissionParentType.Region) return;
        Region = data.Regions[ParentId];
        IndexInRegion = data.RegionMissionIdsLookup[ParentId].MissionIds.IndexOf(MissionId);
    }

    /// <summary>Its own, or else those of the world or quest that it belongs to.</summary>
    public List<string> GetAttackerSituationIds() => SituationIds is { Count: > 0 } own ? own : ParentSituation?.GetAttackerSituationIds() ?? [];

    public List<string> GetDefenderSituationIds() => ParentSituation?.GetDefenderSituationIds() ?? [];

    internal void AddSkill(Skill skill) => Skills.Add(skill);

    internal void AddEnemySkill(EnemySkill skill) => EnemySkills.Add(skill);

    /// <summary>For few moves there are more of them, up to 3. None while it is not cleared.</summary>
    public int StarCount(Profile.Player player) => player.CompletedMissionMoves?.TryGetValue(MissionId, out var moves) != true ? 0
        : moves <= ThreeStarMoveAmount ? 3
        : moves <= TwoStarMoveAmount ? 2 : 1;
}
