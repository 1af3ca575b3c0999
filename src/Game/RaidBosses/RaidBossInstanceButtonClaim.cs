using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Claims the rewards of the boss in its view. The owner of the view handles it.</summary>
public sealed class RaidBossInstanceButtonClaim : TemplateAssetElement<RaidBoss>
{
    public Action? OnButtonCallback { get; set; }

    public override void Setup(RaidBoss? model, AssetLoader? loader, ITemplateSource view) =>
        Object.Need<DarkenButton>().Setup(_ => OnButtonCallback?.Invoke());

    public override void ResetForPool() => OnButtonCallback = null;
}
