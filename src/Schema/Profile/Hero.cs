namespace QV.Profile;

public partial class Hero
{
    public bool HasSkin => Skin is not (null or ProfileConstants.NoSkin);

    public string AnalyticsHeroButtonDetails => $"{ConfigHeroId}_{HeroId}";
}
