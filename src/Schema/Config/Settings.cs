namespace QV.Config;

public partial class Settings : IConfigSetup
{
    /// <summary>Writers call the numbers of a hit by name; formats want them by place.</summary>
    public void Setup(Data data)
    {
        foreach (var text in new[] { HitParticleSkillMistarget, HitParticleChipDamage, HitParticleAffinityDisadvantage })
            if (text?.Value is { } named) text.Value = named.Replace("{damage", "{0").Replace("{heroaffinity", "{1").Replace("{skill", "{2");
    }
}
