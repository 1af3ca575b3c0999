namespace QV;

public sealed class AnalyticsFeature : Feature
{
    public override IEnumerable<AnalyticsModule> CreateAnalyticsModules() => [new TallixAnalytics()];
}
