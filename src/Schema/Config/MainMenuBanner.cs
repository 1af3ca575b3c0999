namespace QV.Config;

public partial class MainMenuBanner : IConfigSetup
{
    /// <summary>The banner's template.</summary>
    public Asset Asset { get; private set; } = null!;

    public void Setup(Data data) => Asset = data.Assets[AssetId];
}
