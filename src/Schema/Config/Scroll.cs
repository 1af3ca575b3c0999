namespace QV.Config;

public partial class Scroll
{
    public int SkillPower => Power;

    public int DisplayPower => (int)MathF.Round(Power * (float)PowerDisplayMultiplier);

    public long SellAtAmount(long amount) => amount * SellBase;
}
