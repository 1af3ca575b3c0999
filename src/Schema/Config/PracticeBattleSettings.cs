namespace QV.Config;

public partial class PracticeBattleSettings : IRestrictedSituationProvider
{
    public List<string> GetAttackerSituationIds() => AttackerSituationIds;
    public List<string> GetDefenderSituationIds() => DefenderSituationIds;

    bool IRestrictedSituationProvider.CardIsAvailable(Profile.Hero hero) => false;
    bool IRestrictedSituationProvider.CardIsAvailable(Profile.Relic relic) => false;
}
