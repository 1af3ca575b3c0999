namespace QV.Config;

public partial class MainMenuBanner : IConfigSetup
{
    /// <summary>Its template.</summary>
    public Asset Asset { get; private set; } = null!;

    public void Setup(Data data) => Asset = data.Assets[AssetId];
}
