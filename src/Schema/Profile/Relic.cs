namespace QV.Profile;

public partial class Relic
{
    public string AnalyticsRelicButtonDetails => $"{ConfigRelicId}_{RelicId}";
}
