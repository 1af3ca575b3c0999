namespace QV.Config;

public partial class Settings : IConfigSetup
{
    /// <summary>Replaces the named placeholders of the texts with numbered ones, as needed for formatting.</summary>
    public void Setup(Data data)
    {
        foreach (var text in new[] { HitParticleSkillMistarget, HitParticleChipDamage, HitParticleAffinityDisadvantage })
            if (text?.Value is { } named) text.Value = named.Replace("{damage", "{0").Replace("{heroaffinity", "{1").Replace("{skill", "{2");
    }
}
