namespace QV;

/// <summary>The situations of a battle, such as a game mode. They determine which skills and gear are active.</summary>
public interface ISituationProvider
{
    List<string> GetAttackerSituationIds();
    List<string> GetDefenderSituationIds();
}
