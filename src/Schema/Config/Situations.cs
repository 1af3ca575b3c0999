namespace QV.Config;

public partial class World : ISituationProvider
{
    public List<string> GetAttackerSituationIds() => SituationIds;
    public List<string> GetDefenderSituationIds() => [];
}

public partial class DungeonQuest : ISituationProvider
{
    public List<string> GetAttackerSituationIds() => SituationIds ?? [];
    public List<string> GetDefenderSituationIds() => [];
}

public partial class GuildWarActivity : ISituationProvider
{
    public List<string> GetAttackerSituationIds() => AttackerSituationIds;
    public List<string> GetDefenderSituationIds() => DefenderSituationIds;
}

public partial class PracticeBattleSettings : ISituationProvider
{
    public List<string> GetAttackerSituationIds() => AttackerSituationIds;
    public List<string> GetDefenderSituationIds() => DefenderSituationIds;
}
