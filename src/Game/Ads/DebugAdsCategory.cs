using System.Collections;
using Vantorial.Engine;

namespace QV;

public sealed class DebugAdsCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.Ads;

    protected override void SetupLayout()
    {
        AddCategoryButton("Ads");
        AddToggleButton("Verbose Ad Logging", AdManager.Instance.VerboseLoggingEnabled, AdManager.Instance.SetVerboseLogging);
        AddIntegerPreferenceToggleButton("Always fail ad", AdManager.AlwaysFailKey);
        AddButton("Watch Rewarded Ad Video", OnAdVideoTappedCR);
    }

    private static IEnumerator OnAdVideoTappedCR()
    {
        var result = AdVideoResult.NotShown;
        yield return AdManager.Instance.ShowAdVideo($"{Guid.NewGuid()}", ended => result = ended);
        World.Current.Log.Info($"AdManager Status: {result}");
        if (result == AdVideoResult.Rewarded) AdManager.Instance.RewardReceived();
        else ErrorPopup.ShowAlertOne("Error", $"AdManager Status:\n{result}", LocalizedButtonStrings.OK_UPPERCASE);
    }
}
