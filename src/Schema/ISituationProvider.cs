namespace QV;

/// <summary>Names the situations of a battle. They decide which skills and gear are of use in it.</summary>
public interface ISituationProvider
{
    List<string> GetAttackerSituationIds();
    List<string> GetDefenderSituationIds();
}
