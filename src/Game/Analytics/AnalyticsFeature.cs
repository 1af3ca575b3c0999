using Quorvik.Ostrim;
using Vantorial.Engine;

namespace QV;

public sealed class AnalyticsFeature : Feature
{
    public override IEnumerable<AnalyticsModule> CreateAnalyticsModules()
    {
        yield return new TallixAnalytics();
        yield return new AttributionAnalytics();
        yield return new PushServiceAnalytics();
        if (World.Current.Service<StoredSettings>().GetInt(OstrimAnalytics.Setting) == 1) yield return new OstrimAnalytics();
    }

    /// <summary>After a fatal error, the next start reports a crash.</summary>
    public override IWait? Closing()
    {
        if (OstrimSDK.IsConfigured && !StartupManager.Instance.HasFailed) OstrimSDK.Instance.SetPaused(true);
        return null;
    }
}
