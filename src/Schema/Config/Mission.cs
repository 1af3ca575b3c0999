namespace QV.Config;

public partial class Mission : IConfigSetup
{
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

    public void Setup(Data data)
    {
        (Skills, EnemySkills) = ([], []);
        (Region, IndexInRegion) = (null, -1);
        if (ParentType != MissionParentType.Region) return;
        Region = data.Regions[ParentId];
        IndexInRegion = data.RegionMissionIdsLookup[ParentId].MissionIds.IndexOf(MissionId);
    }

    internal void AddSkill(Skill skill) => Skills.Add(skill);

    internal void AddEnemySkill(EnemySkill skill) => EnemySkills.Add(skill);

    /// <summary>For few moves there are more of them, up to 3. None while it is not cleared.</summary>
    public int StarCount(Profile.Player player) => player.CompletedMissionMoves?.TryGetValue(MissionId, out var moves) != true ? 0
        : moves <= ThreeStarMoveAmount ? 3
        : moves <= TwoStarMoveAmount ? 2 : 1;
}
