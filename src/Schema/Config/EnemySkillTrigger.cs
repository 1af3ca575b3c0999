namespace QV.Config;

public partial class EnemySkillTrigger
{
    public bool IsInverted(bool someResult) => someResult == Toggle;
}
