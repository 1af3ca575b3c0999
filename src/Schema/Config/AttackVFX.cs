namespace QV.Config;

/// <summary>The projectile that flies from a matched gem to its target.</summary>
public partial class AttackVFX : IConfigSetup
{
    public Asset Asset { get; private set; } = null!;

    public void Setup(Data data) => Asset = data.Assets[AssetId];
}
