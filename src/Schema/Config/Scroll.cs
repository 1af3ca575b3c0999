namespace QV.Config;

public partial class Scroll : IConfigSetup, IGear
{
    public Skill[] Skills { get; private set; } = [];
    public GearTarget? GearTarget { get; private set; }
    public GearSituation? GearSituation { get; private set; }

    public int SkillPower => Power;

    public int DisplayPower => (int)MathF.Round(Power * (float)PowerDisplayMultiplier);

    public void Setup(Data data)
    {
        Skills = data.Skills.All(SkillIds);
        GearTarget = Data.Link(data.GearTargets, GearTargetId);
        GearSituation = Data.Link(data.GearSituations, GearSituationId);
    }

    public long SellAtAmount(long amount) => amount * SellBase;
}
