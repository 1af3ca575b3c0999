using QV.Protocol.Vip;

namespace QV;

/// <summary>News of the circle, in a layout of the configuration.</summary>
/// <param name="response">To be waited for, if the news is that something was granted.</param>
public sealed class VipInfoModalModel(string vipPrefabId, ThriftServer.Response<VipClaimLevelUpResponse>? response = null) : SceneModel
{
    public string VipPrefabId => vipPrefabId;
    public ThriftServer.Response<VipClaimLevelUpResponse>? LevelUpResponse => response;

    /// <summary>What is for members of the circle alone.</summary>
    public string ItemText { get; private init; } = "";

    public override Scene Scene => Scene.VipInfoModal;
    public override bool IsModal => true;
    public override string Title => $"{PlaceholderTitles.Circle}";
    public override string AnalyticsDetails => vipPrefabId;

    public static VipInfoModalModel CreateExclusiveModel(string itemText) => new(ConfigManager.Data.VipSettings.VipExclusiveModalPrefab) { ItemText = itemText };

    /// <summary>Claims the level at once.</summary>
    public static VipInfoModalModel CreateLevelUpModel() => new(
        ConfigManager.Data.VipSettings.VipLevelUpModalPrefab,
        ThriftServer.Instance.Send(new VipClaimLevelUpRequest()));
}
