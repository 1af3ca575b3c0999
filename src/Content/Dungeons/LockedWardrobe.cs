using QV.Config;
using static QV.Config.AffinityID;
using static QV.Content.Effects;

namespace QV.Content;

/// <summary>
/// The dungeon of the working week. All missions are open at once, and each takes a key from the cellar. They pay paint, and
/// shards of costumes.
/// </summary>
public sealed class LockedWardrobe : DungeonChapter
{
    public override void Write()
    {
        Dungeon(order: 4, "locked_wardrobe", "The Locked Wardrobe", "Paint, costume shards", "Keys are in the Prop Cellar", "battle_2", MissionAvailability.All, From(rank: 7, Festivals.Fittings), "sock_wolf", "mirror_magpie", "curtain_ghost")
            .DisplayCurrencyIds = [Currencies.WardrobeKeys];

        Costume("red", "The Red Coat", Fire, level: 23, "shard_r2_fire_warden_frost", "No water gems", draft => draft
            .Wave("matchbox_twins", "curtain_ghost", "stove_boxer").Wave("stove_boxer", "curtain_ghost", "stove_boxer").Gems(Fire, Earth, Light, Dark));
        Costume("green", "The Green Cape", Earth, level: 21, "shard_r2_fire_warden_meadow", "Buttoned up to the chin", draft => draft
            .Wave("thimble_knight", "turnip_bouncer", "thimble_knight").Wave("turnip_bouncer", "thimble_knight", "turnip_bouncer"));
        Costume("blue", "The Blue Gown", Water, level: 23, "shard_r4_water_tamer_coral", "The hem is wet", draft => draft
            .Wave("soap_jelly", "scissor_crab", "soap_jelly").Wave("bathtub_walrus", "soap_jelly", "bathtub_walrus")
            .Rule("Wet Hem", "Every other turn 3 gems turn into water gems.", "convert_water", "TurnEnd", Turn("3", Water), ReadyAgainAfter(2)));
        Costume("gold", "The Golden Tailcoat", Light, level: 22, "shard_r4_light_duellist_gala", "Mirrors strike back", draft => draft
            .Wave("music_box_dancer", "mirror_magpie", "mirror_magpie").Wave("mirror_magpie", "music_box_dancer", "mirror_magpie"));
        Costume("black", "The Black Veil", Dark, level: 21, "shard_r4_dark_herald_ember", "Moths eat your charge", draft => draft
            .Wave("umbrella_bat", "sock_wolf").Wave("sock_wolf", "curtain_ghost", "umbrella_bat")
            .Rule("Moth Holes", "Every third turn moths eat 20% of all heroes' charge.", "charge_drain", "TurnEnd", DischargeAll("0.2"), ReadyAgainAfter(3)));
    }

    /// <param name="shard">What it drops besides paint.</param>
    private void Costume(string id, string name, AffinityID affinity, int level, string shard, string hint, Func<MissionDraft, MissionDraft> waves)
    {
        const int ShardPercent = 50, OtherPercent = 60;
        var draft = Mission($"locked_wardrobe_{id}", name, affinity, level, hint);
        (draft.Mission.CurrencyId, draft.Mission.CurrencyCost, draft.Mission.CurrencyCardOfferId) = (Currencies.WardrobeKeys, 1, null);
        waves(draft).Drops(100, Paint(affinity, 2)).Drops(OtherPercent, Paint(affinity, 2)).Drops(ShardPercent, Catalyst(shard, 1)).FirstWin(Catalyst(shard, 2));
    }
}
