namespace QV.Config;

/// <summary>
/// Players against players. Hero cards there tell of two kinds of skills, others for those who attack than for those who
/// defend; the situations decide which skills are of use at all.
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
