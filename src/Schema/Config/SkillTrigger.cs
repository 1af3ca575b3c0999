namespace QV.Config;

public partial class SkillTrigger
{
    public bool IsInverted(bool someResult) => someResult == Toggle;
}
