namespace QV.Config;

public partial class World : ISituationProvider
{
    public List<string> GetAttackerSituationIds() => SituationIds;
    public List<string> GetDefenderSituationIds() => [];
}
