namespace QV.Config;

/// <summary>
/// A mode in which players fight each other. Hero cards show icons for two types of skills, which differ for attackers
/// and defenders. The situations determine which skills are active.
/// </summary>
public interface IPvpActivity
{
    string DefenderIconLeft { get; }
    string DefenderIconRight { get; }
    string AttackerIconLeft { get; }
    string AttackerIconRight { get; }
    List<string> DefenderSituationIds { get; }
    List<string> AttackerSituationIds { get; }
}
