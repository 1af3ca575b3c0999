using Vantorial.Engine;

namespace QV.Tests.Effects;

public sealed class EffectGalleryTests : TestWorld
{
    [Fact]
    public void Every_effect_plays_at_a_tap_and_returns_to_its_pool()
    {
        World.Service<TypeRegistry>().Add(typeof(GalleryParts).Assembly, "QV");
        var scene = World.Load("Spells");
        var show = scene.Root.NeedBelow<EffectShow>();
        var keys = scene.Root.GetAllBelow<Button>();
        Frames(2);

        // In the second round, each effect comes from its pool.
        for (var round = 0; round < 2; round++)
        {
            foreach (var key in keys) World.Tap(key.Object);
            Assert.Equal(keys.Count, show.Pools.Count);
            Assert.All(show.Pools.Values, pool => Assert.Single(pool.AliveObjects));
            Frames(64 * 4);
            Assert.All(show.Pools.Values, pool => Assert.Equal((0, 1), (pool.AliveObjects.Count, pool.PooledObjects.Count)));
        }
        Assert.Empty(Lines);
    }
}
