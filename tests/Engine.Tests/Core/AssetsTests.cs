using System.Runtime.CompilerServices;

namespace Vantorial.Engine.Tests.Core;

public sealed class AssetsTests
{
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference Use(Assets assets, string path) => new(assets.Get<Picture>(path));

    [Fact]
    public void Only_unreferenced_assets_are_released()
    {
        using var world = new World(new ManualTime());
        var assets = world.Service<Assets>();
        var shown = assets.Get<Picture>("pictures/title");
        var unused = Use(assets, "pictures/ui/panel");
        var release = assets.ReleaseUnused();
        // Assets in use stay available during the collection.
        Assert.Same(shown, assets.Get<Picture>("pictures/title"));
        _ = release.Result;
        Assert.Same(shown, assets.Get<Picture>("pictures/title"));
        // A collection that had already begun keeps it until the next one.
        for (var i = 0; i < 3 && unused.IsAlive; i++) _ = assets.ReleaseUnused().Result;
        Assert.False(unused.IsAlive);
    }

    [Fact]
    public void Assets_loaded_ahead_count_once_they_are_needed()
    {
        using var world = new World(new ManualTime());
        var assets = world.Service<Assets>();
        var title = assets.LoadAhead(assets.FindKind("Picture")!, "pictures/title");
        _ = assets.LoadAhead(typeof(Picture), "pictures/ui/panel");
        Assert.Null(assets.LoadAhead(typeof(Picture), "pictures/removed in this version"));
        Assert.DoesNotContain(assets.Loaded, static asset => asset.Kind == typeof(Picture));

        Assert.Same(title, assets.Get<Picture>("pictures/title"));
        assets.ForgetAhead();
        Assert.Equal([(typeof(Picture), "pictures/title")], assets.Loaded.Where(static asset => asset.Kind == typeof(Picture)));
    }
}
