using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Stores the heroes whom the player shows to others. Heroes that are no longer in the collection leave an empty slot.</summary>
public sealed class EquipFeaturedHeroes : Handler<FeaturedHeroesEquipRequest, FeaturedHeroesEquipResponse>
{
    private const int MaxPlaces = 5;

    public override FeaturedHeroesEquipResponse Answer(FeaturedHeroesEquipRequest ask, Player player)
    {
        if (ask.Heroes.Count > MaxPlaces) throw new Refusal(ErrorReason.RequestSpecific, $"no more than {MaxPlaces} heroes can be featured");
        HashSet<string> seen = [];
        player.Profile.FeaturedHeroes = ask.Heroes.ConvertAll(id => player.Heroes.ContainsKey(id) && seen.Add(id) ? id : ProfileConstants.EmptyString);
        return new();
    }
}
