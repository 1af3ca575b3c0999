using static QV.TabBar;

namespace QV.Tests;

/// <summary>The first screen of a tab whose feature needs a server.</summary>
public sealed class SampleTabModel(Scene scene, TabBarButton tab) : SamplePlaceModel(scene)
{
    public override TabBarButton Tab => tab;
}
