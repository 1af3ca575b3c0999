namespace QV.Config;

public partial class MainMenuSection : IConfigSetup
{
    /// <summary>The section's template.</summary>
    public Asset Asset { get; private set; } = null!;

    public void Setup(Data data) => Asset = data.Assets[AssetId];
}
