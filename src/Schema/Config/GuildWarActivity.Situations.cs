namespace QV.Config;

public partial class GuildWarActivity : ISituationProvider
{
    public List<string> GetAttackerSituationIds() => AttackerSituationIds;
    public List<string> GetDefenderSituationIds() => DefenderSituationIds;
}
