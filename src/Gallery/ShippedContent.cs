using QV.Config;
using QV.Server;
using QV.Wire;

namespace QV;

/// <summary>The configuration that the local server would send in the active language, for pages that run without a server.</summary>
public static class ShippedContent
{
    public static Data Load()
    {
        var folder = Path.Combine(AppContext.BaseDirectory, "release");
        var release = new TTinyProtocol(TZlibTransport.Inflate(File.ReadAllBytes(Path.Combine(folder, "release.bin")))).Read<Release>();
        var file = release.Files.GetValueOrDefault(LocalizationManager.ActiveLanguage) ?? release.Files.GetAt(0).Value;
        var data = ConfigManager.StaticParseConfigData(File.ReadAllBytes(Path.Combine(folder, file)));
        data.Context = new GameDataContext();
        data.Setup();
        return data;
    }
}
