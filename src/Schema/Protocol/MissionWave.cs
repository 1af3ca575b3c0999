using QV.Config;

namespace QV.Protocol;

public partial class MissionWave : IConfigSetup
{
    public Asset? PuzzleAsset { get; private set; }
    public Asset? IntroAsset { get; private set; }
    public Asset? OutroAsset { get; private set; }

    public void Setup(Data data)
    {
        PuzzleAsset = Link(PuzzleAssetId);
        IntroAsset = Link(IntroAssetId);
        OutroAsset = Link(OutroAssetId);

        Asset? Link(string? id) => string.IsNullOrWhiteSpace(id) ? null : data.Assets[id];
    }
}
