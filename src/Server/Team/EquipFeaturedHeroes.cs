using QV.Protocol;

namespace QV.Server;

/// <summary>Stores the heroes whom the player shows to others.</summary>
public sealed class EquipFeaturedHeroes : Handler<FeaturedHeroesEquipRequest, FeaturedHeroesEquipResponse>
{
    private const int FeaturedCount = 5;

    public override FeaturedHeroesEquipResponse Handle(FeaturedHeroesEquipRequest request, Player player)
    {
        player.Profile.FeaturedHeroes = Player.Slots(request.Heroes, FeaturedCount, player.Heroes.ContainsKey);
        return new();
    }
}
