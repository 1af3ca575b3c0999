using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Dresses a hero in a skin that the player owns, or in no skin.</summary>
public sealed class EquipSkin : Handler<SkinEquipRequest, SkinEquipResponse>
{
    public override SkinEquipResponse Answer(SkinEquipRequest ask, Player player)
    {
        if (!player.Heroes.TryGetValue(ask.HeroId, out var hero)) throw new Refusal(ErrorReason.RequestSpecific, $"the player has no hero \"{ask.HeroId}\"");
        if (ask.SkinId != ProfileConstants.NoSkin)
        {
            if (player.Has(LootItemType.Skin, ask.SkinId) == 0) throw new Refusal(ErrorReason.RequestSpecific, $"the player has no skin \"{ask.SkinId}\"");
            if (player.Realm.Config.Skins.GetValueOrDefault(ask.SkinId)?.HeroIds.Contains(hero.ConfigHeroId) != true)
                throw new Refusal(ErrorReason.RequestSpecific, $"the skin \"{ask.SkinId}\" doesn't fit {hero.ConfigHeroId}");
        }
        hero.Skin = ask.SkinId;
        return new();
    }
}
