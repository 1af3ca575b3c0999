namespace QV.Config;

public partial class Scroll : IConfigSetup, IGear
{
    public Skill[] Skills { get; private set; } = [];

    /// <summary>What players are told of.</summary>
    public Skill[] SkillsUi { get; private set; } = [];

    public Asset? IconAsset { get; private set; }
    public GearTarget? GearTarget { get; private set; }
    public GearSituation? GearSituation { get; private set; }

    public int SkillPower => Power;

    public int DisplayPower => (int)MathF.Round(Power * (float)PowerDisplayMultiplier);

    public void Setup(Data data)
    {
        Skills = data.Skills.All(SkillIds);
        SkillsUi = Array.FindAll(Skills, static skill => !skill.HideInUi);
        IconAsset = Data.Link(data.Assets, IconAssetId);
        GearTarget = Data.Link(data.GearTargets, GearTargetId);
        GearSituation = Data.Link(data.GearSituations, GearSituationId);
    }

    public long SellAtAmount(long amount) => amount * SellBase;
}
