using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Dresses a hero in a skin that the player owns, or in no skin.</summary>
public sealed class EquipSkin : Handler<SkinEquipRequest, SkinEquipResponse>
{
    public override SkinEquipResponse Handle(SkinEquipRequest request, Player player)
    {
        if (!player.Heroes.TryGetValue(request.HeroId, out var hero)) throw new Refusal($"the player has no hero \"{request.HeroId}\"");
        if (request.SkinId != ProfileConstants.NoSkin)
        {
            if (player.AmountOf(LootItemType.Skin, request.SkinId) == 0) throw new Refusal($"the player has no skin \"{request.SkinId}\"");
            if (player.Game.Config.Skins.GetValueOrDefault(request.SkinId)?.HeroIds.Contains(hero.ConfigHeroId) != true)
                throw new Refusal($"the skin \"{request.SkinId}\" doesn't fit {hero.ConfigHeroId}");
        }
        hero.Skin = request.SkinId;
        return new();
    }
}
