using QV.Config;
using QV.Server;
using QV.Wire;

namespace QV;

/// <summary>The configuration that the local server would send, for pages that run without one.</summary>
public static class ShippedContent
{
    public static Data Load()
    {
        var folder = Path.Combine(AppContext.BaseDirectory, "release");
        var release = new TTinyProtocol(TZlibTransport.Inflate(File.ReadAllBytes(Path.Combine(folder, "release.bin")))).Read<Release>();
        var data = ConfigManager.StaticParseConfigData(File.ReadAllBytes(Path.Combine(folder, release.Files["English"])));
        data.Context = new GameDataContext();
        data.Setup();
        return data;
    }
}
