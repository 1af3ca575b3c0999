using QV.Config;
using QV.Protocol.Vip;

namespace QV;

/// <summary>A notice about the VIP status, with a configured layout.</summary>
/// <param name="response">The response to wait for, if the notice is about a granted level.</param>
public sealed class VipInfoModalModel(string vipPrefabId, ThriftServer.Response<VipClaimLevelUpResponse>? response = null) : SceneModel
{
    private static readonly LocalizedString VIP_INFO_TITLE = LocalizedString.Create("VIP_INFO_TITLE", "The theatre's circle");

    public string VipPrefabId => vipPrefabId;
    public ThriftServer.Response<VipClaimLevelUpResponse>? LevelUpResponse => response;

    /// <summary>The name of the locked item.</summary>
    public string ItemText { get; private init; } = "";

    /// <summary>Whether the player has got something, and the house applauds.</summary>
    public bool IsCelebration { get; private init; }

    public override Scene Scene => Scene.VipInfoModal;
    public override bool IsModal => true;
    public override string Title => $"{VIP_INFO_TITLE}";
    public override string AnalyticsDetails => vipPrefabId;

    /// <summary>For an item that needs an active subscription.</summary>
    public static VipInfoModalModel CreateExclusiveModel(string itemText) =>
        CreateLockedModel(ConfigManager.Data.VipSettings.VipExclusiveModalPrefab, itemText);

    /// <summary>For an item that needs a higher level of the subscription.</summary>
    public static VipInfoModalModel CreateLowLevelModel(string itemText) =>
        CreateLockedModel(ConfigManager.Data.VipSettings.VipLowLevelModalPrefab ?? ConfigManager.Data.VipSettings.VipExclusiveModalPrefab, itemText);

    public static VipInfoModalModel CreateTrialActivatedModel()
    {
        Analytics.Instance.VipActivate(trial: true);
        return new(ConfigManager.Data.VipSettings.VipTrialModalPrefab) { IsCelebration = true };
    }

    public static VipInfoModalModel CreateActivatedModel()
    {
        Analytics.Instance.VipActivate(trial: false);
        return new(ConfigManager.Data.VipSettings.VipActivatedModalPrefab) { IsCelebration = true };
    }

    /// <summary>Claims the level immediately.</summary>
    public static VipInfoModalModel CreateLevelUpModel() => new(
        ConfigManager.Data.VipSettings.VipLevelUpModalPrefab,
        ThriftServer.Instance.Send(new VipClaimLevelUpRequest()))
    { IsCelebration = true };

    private static VipInfoModalModel CreateLockedModel(string prefabId, string itemText)
    {
        Analytics.Instance.VipLockedView();
        return new(prefabId) { ItemText = itemText };
    }
}
