namespace QV.Config;

public partial class PracticeBattleSettings : ISituationProvider
{
    public List<string> GetAttackerSituationIds() => AttackerSituationIds;
    public List<string> GetDefenderSituationIds() => DefenderSituationIds;
}
