using QV.Config;
using Vantorial.Engine;

namespace QV.Tests.UI;

public sealed class AsyncAmbientFXTests : PageTest
{
    [Fact]
    public void Ambient_effects_are_attached_to_a_heros_joints_and_removed_with_it()
    {
        var hero = Place("hero", 10, 10, 40, 40);
        var figure = hero.Add(new Figure { Data = World.Service<Assets>().Get<FigureData>("figures/heroes/r2_fire_warden") });
        var ambience = hero.Add<AsyncAmbientFX>();
        ambience.Setup(null, "templates/ambient/r2_fire_warden", AssetType.HeroAmbientFX);
        Until(() => hero.Children.Count > 0);
        Assert.Same(figure, Assert.Single(hero.GetAllBelow<BoneFollower>()).Followed);

        ambience.Setup(null);
        World.Run();
        Assert.Empty(hero.Children);
        Assert.Empty(Lines);
    }
}
