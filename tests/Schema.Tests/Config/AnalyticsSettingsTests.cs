using QV.Config;
using QV.Wire;

namespace Vantorial.Schema.Tests;

public sealed class AnalyticsSettingsTests
{
    /// <summary>Only two fields are required.</summary>
    [Fact]
    public void Analytics_settings_need_no_milestones()
    {
        var settings = new TJSONProtocol("""{"10":{"str":"like"},"11":{"str":"gems"}}"""u8.ToArray()).Read<AnalyticsSettings>();
        Assert.Equal("gems", settings.GemsSpendCurrencyId);
    }
}
