using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The store that this copy of the game comes from. Features and reports treat all copies alike.</summary>
public static class OriginatingStoreUtil
{
    private const string DebugSetting = "useDebugOriginatingStore";

    public static ClientOriginatingStore DefaultOriginatingStore() => ClientOriginatingStore.Google;

    public static bool IsOriginatingStore(ClientOriginatingStore store) => store == DefaultOriginatingStore();

    public static string GetAnalyticsOriginatingStore() => $"{DefaultOriginatingStore()}";

    /// <summary>A switch for developers, which changes no answer here.</summary>
    public static bool IsUsingDebugOriginatingStore() => Vantorial.Engine.World.Current.Service<StoredSettings>().GetText(DebugSetting) != "";

    public static void SetUseDebugOriginatingStore(bool shouldUse) =>
        Vantorial.Engine.World.Current.Service<StoredSettings>().Set(DebugSetting, shouldUse ? "yes" : "");

    /// <summary>Explains why nothing can be bought for money now.</summary>
    public static void PresentErrorPopup() => ErrorPopup.ShowAlertOne($"{LocalizedStoreStrings.STORE_NOT_AVAILABLE}",
        $"{(StoreManager.Instance.IsStartupCompleted ? LocalizedStoreStrings.STORE_NOT_SUPPORTED : LocalizedStoreStrings.STORE_INIT_IN_PROGRESS)}",
            $"{LocalizedButtonStrings.OK_UPPERCASE}");
}
