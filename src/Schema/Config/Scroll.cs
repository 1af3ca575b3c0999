namespace QV.Config;

public partial class Scroll : IConfigSetup, IGear
{
    public Skill[] Skills { get; private set; } = [];

    /// <summary>The skills that are shown to players.</summary>
    public Skill[] SkillsUi { get; private set; } = [];

    public Asset? IconAsset { get; private set; }
    public Currency? SellCurrency { get; private set; }
    public GearTarget? GearTarget { get; private set; }
    public GearSituation? GearSituation { get; private set; }

    public int SkillPower => Power;

    public int DisplayPower => (int)MathF.Round(Power * (float)PowerDisplayMultiplier);

    public void Setup(Data data)
    {
        Skills = data.Skills.All(SkillIds);
        SkillsUi = Array.FindAll(Skills, static skill => !skill.HideInUi);
        IconAsset = Data.Link(data.Assets, IconAssetId);
        SellCurrency = Data.Link(data.Currencies, SellCurrencyId);
        GearTarget = Data.Link(data.GearTargets, GearTargetId);
        GearSituation = Data.Link(data.GearSituations, GearSituationId);
    }

    /// <summary>Whether one of the skills affects that hero.</summary>
    /// <param name="hideInUi">Whether to ignore skills that are hidden from players.</param>
    public bool CanApplyToHero(Profile.Hero hero, bool hideInUi) =>
        Array.Exists(Skills, skill => !(hideInUi && skill.HideInUi) && skill.CanApplyToHero(hero.ConfigHero, targetSelf: true, GearTarget));

    public long SellAtAmount(long amount) => amount * SellBase;
}
