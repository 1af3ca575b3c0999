namespace QV.Config;

public partial class DungeonQuest : ISituationProvider
{
    public List<string> GetAttackerSituationIds() => SituationIds ?? [];
    public List<string> GetDefenderSituationIds() => [];
}
