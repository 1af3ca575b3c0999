namespace QV.Config;

/// <summary>Raid bosses that are fought one after the other, each hero and relic only once.</summary>
public partial class MultiBoss : IConfigSetup
{
    public Asset? DetailsAsset { get; private set; }

    public void Setup(Data data)
    {
        DetailsAsset = data.Assets.GetValueOrDefault(DetailsAssetId);
        foreach (var id in RaidBossIds) data.RaidBosses[id].SetMultiBoss(this);
    }
}
